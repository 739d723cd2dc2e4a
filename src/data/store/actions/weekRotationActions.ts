import { now } from '../../base/clock.ts';
import { newId } from '../../base/newId.ts';
import {
  createDefaultWeekRotation,
  isWeekRotationActive,
  keepWeekOf,
  lessonsLeavingWeek,
  newWeek,
  normalizeWeekRotation,
  withWeek,
} from '../../calendar/weekRotation.ts';
import { afterRepair } from '../../model/afterRepair.ts';
import { changedSettings } from '../../model/normalizeSettings.ts';
import type { Holiday, Lesson } from '../../model/records.ts';
import type { AppSettings, WeekRotation } from '../../model/settings.ts';
import { lessonInActiveTerm } from '../../model/terms.ts';
import { readStoredHolidays } from '../../services/holidayService.ts';
import { areWeeksLocked, WEEKS_LOCKED } from '../../years/runningSchool.ts';
import { changeRecords } from '../core/changeRecords.ts';
import { lessonRemoval } from '../core/lessonRemoval.ts';
import { getState } from '../core/state.ts';
import { activeLessons, storedSettings } from '../core/storedRecords.ts';

interface RotationChange {
  /** Absent when the rotation ends. */
  rotation?: WeekRotation;
  put?: Lesson[];
  removeIds?: string[];
}

type RotationPlan = (
  lessons: Lesson[],
  rotation: WeekRotation | undefined,
) => RotationChange | null;

export const weekRotationActions = {
  /** Puts all lessons into week A; with "copy" week B starts as its copy, else empty. */
  async enableWeekRotation(mode: 'copy' | 'empty'): Promise<void> {
    const rotation = createDefaultWeekRotation();
    const [weekA, weekB] = rotation.weeks;
    await changeRotation((lessons, running) => {
      // A second tap would put the lessons of both weeks into week A.
      if (isWeekRotationActive(running)) return null;
      const inWeekA = lessons.map((lesson) => movedToWeeks(lesson, [weekA.id]));
      const inWeekB = mode === 'copy' ? copiesFor(weekB.id, lessons) : [];
      return { rotation, put: [...inWeekA, ...inWeekB] };
    });
  },

  async addScheduleWeek(input: { name: string; copyFromWeekId?: string }): Promise<void> {
    const { name, copyFromWeekId } = input;
    await changeRotation((lessons, rotation) => {
      if (!rotation) return null;
      const { weeks } = rotation;
      const week = newWeek(name.trim() || `Woche ${weeks.length + 1}`, weeks);
      const copied = lessons.filter((lesson) => lesson.weeks?.some((id) => id === copyFromWeekId));
      return { rotation: withWeek(rotation, week), put: copiesFor(week.id, copied) };
    });
  },

  /** Fills a week without lessons with those of another one, as far as they are shown. */
  async copyScheduleWeek(fromWeekId: string, toWeekId: string): Promise<void> {
    const { schoolYears, activeSchoolYearId, activeTerm } = getState();
    const schoolYear = schoolYears.find(({ id }) => id === activeSchoolYearId);
    await changeRotation((lessons, rotation) => {
      const lessonsIn = (weekId: string) =>
        lessons.filter(
          (lesson) =>
            lesson.weeks?.includes(weekId) && lessonInActiveTerm(lesson, schoolYear, activeTerm),
        );
      if (!rotation || lessonsIn(toWeekId).length > 0) return null;
      return { rotation, put: copiesFor(toWeekId, lessonsIn(fromWeekId)) };
    });
  },

  async updateWeekRotation(patch: Partial<WeekRotation>): Promise<void> {
    await changeRotation((_lessons, rotation) =>
      rotation ? { rotation: normalizeWeekRotation({ ...rotation, ...patch }) } : null,
    );
  },

  /**
   * Also deletes lessons that took place only in this week. When one week is left, the rotation
   * ends.
   */
  async deleteScheduleWeek(weekId: string): Promise<void> {
    await changeRotation((lessons, rotation) => {
      if (!rotation) return null;
      const weeks = rotation.weeks.filter(({ id }) => id !== weekId);
      if (weeks.length < 2) return withoutRotation(lessons, weeks[0]?.id ?? weekId);

      const bound = lessons.filter((lesson) => lesson.weeks?.length);
      return {
        rotation: normalizeWeekRotation({ ...rotation, weeks }),
        ...lessonsLeavingWeek(bound, weekId, rotation),
      };
    });
  },

  /** Ends the rotation: the lessons of one week stay and take place every week. */
  async disableWeekRotation(keptWeekId: string): Promise<void> {
    await changeRotation((lessons, rotation) => {
      // If another device has replaced the weeks, no lesson is in this one: all would be deleted.
      if (!rotation?.weeks.some(({ id }) => id === keptWeekId)) return null;
      return withoutRotation(lessons, keptWeekId);
    });
  },
};

/**
 * The settings with other rotation weeks. All school years share these weeks, but only the lessons
 * of the year shown are adapted to a change. So this throws while an earlier year is shown: the
 * present lessons would be left in the wrong weeks.
 */
export function settingsWithRotation(
  settings: AppSettings,
  weekRotation: WeekRotation | undefined,
): AppSettings {
  if (areWeeksLocked(getState())) throw new Error(WEEKS_LOCKED);
  return changedSettings(settings, { weekRotation });
}

/** Changes the rotation and the year's lessons together. */
async function changeRotation(plan: RotationPlan): Promise<void> {
  const holidays = await skippedHolidays();
  await changeRecords(['lessons', 'lessonChanges'], async () => {
    const settings = await storedSettings();
    const change = plan(await activeLessons(), settings.weekRotation);
    if (!change) return null;
    const { weekRotation } = settings;
    const rotation =
      change.rotation && keepWeekOf(new Date(now()), weekRotation, change.rotation, holidays);
    return {
      put: { lessons: change.put ?? [] },
      remove: await lessonRemoval(change.removeIds ?? []),
      settings: settingsWithRotation(settings, rotation),
      reactions: ['republishTimetable'],
    };
  });
}

/** The holidays that the rotation skips, as far as they are stored on the device. */
export async function skippedHolidays(): Promise<Holiday[]> {
  const { region, weekRotation } = getState().settings ?? {};
  if (!region || !weekRotation?.skipHolidayWeeks) return [];
  const firstYear = Number.parseInt(weekRotation.anchorMonday, 10);
  return readStoredHolidays(region, firstYear, new Date(now()).getFullYear());
}

/** The lessons of one week take place every week; those of the other weeks are deleted. */
function withoutRotation(lessons: Lesson[], keptWeekId: string): RotationChange {
  const bound = lessons.filter((lesson) => lesson.weeks?.length);
  const isKept = (lesson: Lesson) => Boolean(lesson.weeks?.includes(keptWeekId));
  return {
    put: bound.filter(isKept).map((lesson) => movedToWeeks(lesson, undefined)),
    removeIds: bound.filter((lesson) => !isKept(lesson)).map(({ id }) => id),
  };
}

/**
 * The lesson keeps its time of change, but for a moment: lessons that were changed since the first
 * school day move into the new school year, and these are still those of the last one.
 */
function movedToWeeks(lesson: Lesson, weeks: string[] | undefined): Lesson {
  return afterRepair({ ...lesson, weeks });
}

function copiesFor(weekId: string, lessons: Lesson[]): Lesson[] {
  return lessons.map((lesson) => ({ ...movedToWeeks(lesson, [weekId]), id: newId() }));
}
