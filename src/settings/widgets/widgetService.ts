import { now } from '#/data/base/clock.ts';
import { createDayResolver } from '#/data/calendar/dayResolution.ts';
import { createDueDays } from '#/data/calendar/dueDays.ts';
import { isPublicHoliday, schoolHolidaysOf } from '#/data/calendar/holidays.ts';
import { createWeekResolver } from '#/data/calendar/weekRotation.ts';
import { isIos, nativePlugin } from '#/data/device/platform.ts';
import { DEFAULT_SETTINGS } from '#/data/model/settings.ts';
import { readRunningLessons } from '#/data/services/runningLessonService.ts';
import { fetchTimetableHolidays } from '#/data/services/timetableHolidayService.ts';
import type { AppData } from '#/data/store/core/types.ts';
import { sessionsOfAllYears } from '#/data/study/streaks.ts';
import { isLookingBack } from '#/data/years/runningSchool.ts';
import type { WidgetData } from './widgetData.ts';
import { buildWidgetGrades } from './widgetGrades.ts';
import { buildWidgetHolidays } from './widgetHolidays.ts';
import { buildWidgetSchedule, lastLessonEnd } from './widgetSchedule.ts';
import { buildWidgetStreak } from './widgetStreak.ts';
import { buildWidgetTasks } from './widgetTasks.ts';

/** A native plugin that is part of this app. */
interface HomeWidgetsPlugin {
  /** The tasks ticked in a widget since they were last cleared. */
  getToggledTasks(): Promise<{ taskIds: string[] }>;
  clearToggledTasks(options: { taskIds: string[] }): Promise<unknown>;
  updateWidgetData(data: WidgetData): Promise<unknown>;
}

type GetStore = () => AppData & { toggleTask(id: string): Promise<void> };

let widgetSyncRunning = false;
let widgetSyncQueued = false;

/**
 * Marks tasks that were ticked in the widgets as done, then sends new data to the widgets.
 * Calls during a run cause one more run. The widgets are not updated while an earlier school year
 * is shown.
 */
export async function syncHomeWidgets(getStore: GetStore): Promise<void> {
  const plugin = isIos() && nativePlugin<HomeWidgetsPlugin>('HomeWidgetsPlugin');
  if (!plugin || isLookingBack(getStore())) return;
  if (widgetSyncRunning) {
    widgetSyncQueued = true;
    return;
  }

  widgetSyncRunning = true;
  await applyTickedTasks(plugin, getStore).catch((error) =>
    console.warn('[HomeWidgets] Abgehakte Aufgaben konnten nicht gelesen werden:', error),
  );
  try {
    await plugin.updateWidgetData(await collectWidgetData(getStore()));
  } catch (error) {
    console.warn('[HomeWidgets] Synchronisation fehlgeschlagen:', error);
  }
  widgetSyncRunning = false;

  if (!widgetSyncQueued) return;
  widgetSyncQueued = false;
  void syncHomeWidgets(getStore);
}

async function applyTickedTasks(plugin: HomeWidgetsPlugin, getStore: GetStore): Promise<void> {
  const { taskIds } = await plugin.getToggledTasks();
  if (taskIds.length === 0) return;
  for (const id of taskIds) {
    const { tasks, toggleTask } = getStore();
    if (tasks.some((task) => task.id === id && !task.done)) await toggleTask(id);
  }
  await plugin.clearToggledTasks({ taskIds });
}

async function collectWidgetData(state: AppData): Promise<WidgetData> {
  const { subjects, lessonChanges, allYearAbsences: absences } = state;
  const settings = state.settings ?? DEFAULT_SETTINGS;
  const holidays = await fetchTimetableHolidays(settings);
  const schoolHolidays = schoolHolidaysOf(holidays);
  const publicHolidays = holidays.filter(isPublicHoliday);
  const time = new Date(now());
  const weekOf = createWeekResolver(settings.weekRotation, schoolHolidays);
  const lessons = await readRunningLessons(state);
  const timetable = { lessons, lessonChanges, absences, weekOf, holidays };
  const year = state.schoolYears.find(({ id }) => id === state.activeSchoolYearId);
  const endOfSchool = (day: Date) => lastLessonEnd(timetable, day);
  return {
    tasks: buildWidgetTasks(
      state.tasks,
      subjects,
      time,
      createDueDays(createDayResolver(timetable), time),
    ),
    schedule: buildWidgetSchedule(timetable, subjects, time),
    grades: buildWidgetGrades(state.grades, subjects, settings, year, state.activeTerm),
    streak: buildWidgetStreak(
      sessionsOfAllYears(state),
      state.flashcards,
      settings.reviewDays,
      time,
    ),
    theme: { accentColorHex: '#0ea5e9', themeId: 'default' },
    holidays: buildWidgetHolidays(schoolHolidays, publicHolidays, endOfSchool, time),
  };
}
