import { expect, test } from 'vitest';
import { createDayResolver } from '#/data/calendar/dayResolution.ts';
import { buildAbsence, buildTask, buildTimetable } from '#/testing/buildRecords.ts';
import { buildDayAbsences, buildDayItems } from '../days/dayItems.ts';
import { agendaWeeks } from './agendaDays.ts';
import { type DayRailHaptic, dayRailHapticKind } from './dayRail.ts';

const october = (day: number) => new Date(2026, 9, day).getTime();

test('a weekend day is only listed when it is today or has entries', () => {
  const weeks = agendaWeeks({
    today: october(11),
    subjById: new Map(),
    holidays: [],
    resolveDay: createDayResolver(buildTimetable()),
    deadlinesByDay: buildDayItems({ tasks: [buildTask({ dueDate: october(17) })] }),
    absencesByDay: buildDayAbsences([buildAbsence({ startDate: october(25) })]),
  });
  expect(weeks.map(({ days }) => days.map(({ day }) => new Date(day).getDate()))).toEqual([
    [5, 6, 7, 8, 9, 11],
    [12, 13, 14, 15, 16, 17],
    [19, 20, 21, 22, 23, 25],
    [26, 27, 28, 29, 30],
  ]);
});

// Positions among the days 7, 8 (today), 9 and 12 October; -1 before the first touch.
test.each<[rule: string, previous: number, next: number, kind: DayRailHaptic]>([
  ['landing on today', -1, 1, 'today'],
  ['skipping over today', 3, 0, 'today'],
  ['leaving today', 1, 2, 'day'],
  ['the first touch', -1, 3, 'grab'],
  ['a Monday', 2, 3, 'week'],
])('dayRailHapticKind: %s', (_rule, previous, next, kind) => {
  expect(dayRailHapticKind([7, 8, 9, 12].map(october), october(8), previous, next)).toBe(kind);
});
