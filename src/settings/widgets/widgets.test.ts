import { afterEach, expect, test, vi } from 'vitest';
import { noWeekResolver } from '#/data/calendar/dayTimeline.ts';
import type { LessonChange } from '#/data/model/records.ts';
import { DEFAULT_SETTINGS } from '#/data/model/settings.ts';
import { useAppStore } from '#/data/store/store.ts';
import {
  buildFlashcard,
  buildFocusSession,
  buildGrade,
  buildHoliday,
  buildLesson,
  buildSubject,
  buildTask,
} from '#/testing/buildRecords.ts';
import { pretendNativeShell } from '#/testing/nativeShell.ts';
import { startWithYear, TEST_YEAR } from '#/testing/testStore.ts';
import type { WidgetData } from './widgetData.ts';
import { buildWidgetGrades } from './widgetGrades.ts';
import { buildWidgetHolidays } from './widgetHolidays.ts';
import { buildWidgetSchedule } from './widgetSchedule.ts';
import { syncHomeWidgets } from './widgetService.ts';
import { buildWidgetStreak } from './widgetStreak.ts';
import { buildWidgetTasks } from './widgetTasks.ts';

const at = (time: string) => new Date(`2026-${time}`).getTime();
// A Monday.
const NOW = new Date(at('10-05T08:45'));

afterEach(() => pretendNativeShell('web'));

test('at most eight open tasks are shown, sorted by due date', () => {
  const days = ['15', '04', '05', '06', '08', '12'];
  const tasks = [
    ...[1, 2, 3].map(() => buildTask()),
    ...days.map((day) => buildTask({ dueDate: at(`10-${day}T00:00`) })),
    buildTask({ kind: 'termin' }),
    buildTask({ done: true }),
  ];
  const built = buildWidgetTasks(tasks, [], NOW, ({ dueDate }) => dueDate);
  expect(built.pendingCount).toBe(9);
  expect(built.tasks.map(({ dueString }) => dueString).join()).toBe(
    'Überfällig,Heute,Morgen,Do,12. Okt.,15. Okt.,Offen,Offen',
  );
});

test('the timetable contains the current and the next lesson, but no cancelled one and none on a holiday', () => {
  const subject = buildSubject({ room: '204 ' });
  const lessons = [
    ['10:30', '11:15'],
    ['08:00', '08:45'],
    ['08:45', '09:30'],
    ['09:45', '10:30'],
  ].map(([start, end]) => buildLesson({ subjectId: subject.id, start, end }));
  const cancelled = { lessonId: lessons[3].id, date: at('10-05T00:00'), kind: 'entfall' };
  const timetable = {
    lessons,
    lessonChanges: [cancelled as LessonChange],
    absences: [],
    weekOf: noWeekResolver,
    holidays: [],
  };
  expect(buildWidgetSchedule(timetable, [subject], NOW)).toMatchObject({
    dateString: 'Montag, 5. Okt',
    dayShort: 'MO',
    todayLessons: [{ isPassed: true, isCurrent: false, subjectShort: 'MA', room: '204' }, {}, {}],
    currentLesson: { periodNumber: 2, isCurrent: true, startsAt: NOW.getTime() / 1000 },
    nextLesson: { periodNumber: 3, startTime: '10:30' },
  });

  const holidays = [buildHoliday('Ferien', '2026-10-05', '2026-10-09')];
  expect(buildWidgetSchedule({ ...timetable, holidays }, [subject], NOW)).toMatchObject({
    todayLessons: [],
    currentLesson: undefined,
    nextLesson: undefined,
  });
});

test('when grades are points, a higher average is a rising trend', () => {
  const subject = buildSubject({ system: 'oberstufe' });
  const grades = [8, 9, 11, 12].map((value, date) =>
    buildGrade({ subjectId: subject.id, value, date }),
  );
  const year = { ...TEST_YEAR, oberstufe: true };
  const build = (count: number) =>
    buildWidgetGrades(grades.slice(0, count).reverse(), [subject], DEFAULT_SETTINGS, year, 3);
  expect(build(1).deltaString).toBeUndefined();
  expect(build(4)).toMatchObject({
    averageString: '10,00',
    schoolYearLabel: '13/1',
    deltaString: '1,00',
    trendUp: true,
    subjects: [{ recentGrades: [{ label: '9' }, { label: '11' }, { label: '12' }] }],
  });
});

test('the streak includes focus sessions and reviewed cards, and the heat map ends on Sunday', () => {
  const cards = [buildFlashcard({ reviewedAt: NOW.getTime() })];
  const streak = buildWidgetStreak([buildFocusSession(at('10-04T15:00'), 40)], cards, [], NOW);
  expect(streak).toMatchObject({ streakDays: 2, longestStreak: 2, isTodayActive: true });
  expect(streak.heatmapLevels.slice(132)).toEqual([3, 1, 0, 0, 0, 0, 0, 0]);
});

test('holidays begin after the last lesson, and single days off are only listed if they would be school days', () => {
  const day = (name: string, date: string) => buildHoliday(name, date, date);
  const school = [
    buildHoliday('Vorbei', '2026-08-03', '2026-09-14'),
    buildHoliday('Herbst', '2026-11-02', '2026-11-06'),
    buildHoliday('Winter', '2026-12-24', '2027-01-08'),
    day('Buß- und Bettag', '2026-11-18'),
  ];
  const national = [day('Samstag', '2026-10-31'), day('Weihnachten', '2026-12-25')];
  const lastLessonEnd = (date: Date) => (date.getDay() === 5 ? '13:00' : undefined);
  const { items } = buildWidgetHolidays(school, national, lastLessonEnd, NOW);
  expect(
    items.map((item) => [item.formattedRange, item.beginsAt * 1000, item.isPublicHoliday]),
  ).toEqual([
    ['2. – 6. Nov', at('10-30T13:00'), false],
    ['18. – 18. Nov', at('11-18T00:00'), true],
    ['24. Dez – 8. Jan', at('12-24T00:00'), false],
  ]);
  expect(items[0].endsAt * 1000).toBe(at('11-07T00:00'));
});

test('ticking a task in a widget marks it as done and never reopens it, and calls during a sync cause one more sync', async () => {
  await startWithYear();
  const { addTask, toggleTask } = useAppStore.getState();
  const fields = { kind: 'hausaufgabe', done: false, priority: 2 } as const;
  for (const title of ['Offen', 'Erledigt']) await addTask({ ...fields, title });
  const ids = useAppStore.getState().tasks.map(({ id }) => id);
  await toggleTask(ids[1]);

  let ticked = [...ids, 'unknown'];
  const sent: WidgetData[] = [];
  pretendNativeShell('ios', {
    HomeWidgetsPlugin: {
      getToggledTasks: () => ({ taskIds: ticked }),
      clearToggledTasks({ taskIds }: { taskIds: string[] }) {
        ticked = ticked.filter((id) => !taskIds.includes(id));
      },
      updateWidgetData: (data: WidgetData) => sent.push(data),
    },
  });
  await Promise.all([1, 2, 3].map(() => syncHomeWidgets(useAppStore.getState)));
  await vi.waitFor(() => expect(sent.map(({ tasks }) => tasks.pendingCount)).toEqual([0, 0]));
  expect(ticked).toEqual([]);

  // Nothing is synced while an earlier school year is shown: the store lacks the ticked task.
  ticked = [ids[0]];
  useAppStore.setState({ activeSchoolYearId: 'old', tasks: [] });
  await syncHomeWidgets(useAppStore.getState);
  expect([ticked, sent.length]).toEqual([[ids[0]], 2]);
});
