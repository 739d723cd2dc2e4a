import { expect, test } from 'vitest';
import { createDayResolver } from '#/data/calendar/dayResolution.ts';
import type { Absence, AbsenceKind, FocusSession } from '#/data/model/records.ts';
import { buildLesson, buildTask, buildTimetable } from '#/testing/buildRecords.ts';
import {
  missedLessonCount,
  openTasks,
  subjectStudyMinutes,
  weeklyLessonCount,
} from './subjectFigures.ts';

test('subjectStudyMinutes counts sessions that ended at the given time or later', () => {
  const monday = new Date(2026, 2, 9).getTime();
  const session = (subjectId: string, endedAt: number, minutes: number): FocusSession => ({
    id: `${subjectId}${endedAt}`,
    subjectId,
    mode: 'timer',
    focusedMs: minutes * 60_000,
    startedAt: 0,
    endedAt,
  });
  const sessions = [
    session('maths', monday - 1, 60),
    session('maths', monday, 25.2),
    session('maths', monday + 1, 10.4),
    session('art', monday, 45),
  ];
  expect(subjectStudyMinutes(sessions, 'maths', monday)).toBe(36);
});

test('weeklyLessonCount is the mean of the rotation weeks', () => {
  const rotation = {
    weeks: [
      { id: 'a', name: 'A' },
      { id: 'b', name: 'B' },
    ],
    pattern: ['a', 'b'],
    anchorMonday: '2026-09-14',
    anchorIndex: 0,
    skipHolidayWeeks: false,
  };
  const lessons = [undefined, ['a'], ['b'], ['b']].map((weeks) =>
    buildLesson({ subjectId: 'maths', weeks }),
  );
  expect(weeklyLessonCount(lessons, 'maths', rotation)).toBe(2.5);
  expect(weeklyLessonCount(lessons.slice(0, 3), 'maths', rotation)).toBe(2);
  expect(weeklyLessonCount(lessons.slice(0, 1), 'maths', undefined)).toBe(1);
  const double = buildLesson({ subjectId: 'maths', start: '08:00', end: '09:30' });
  expect(weeklyLessonCount([double], 'maths', undefined)).toBe(2);
});

test('missedLessonCount leaves out school events and other subjects, and counts each lesson once, but a double lesson twice', () => {
  const absence = (kind: AbsenceKind, date: number, ...subjectIds: string[]): Absence => ({
    id: `${kind} ${date}`,
    startDate: 0,
    endDate: 0,
    scope: 'day',
    missed: subjectIds.map((subjectId) => ({ date, subjectId, start: '08:00', end: '09:30' })),
    kind,
    status: 'offen',
    createdAt: 0,
  });
  const absences = [
    absence('krank', 1, 'maths', 'art'),
    absence('arzt', 1, 'maths'),
    absence('krank', 2, 'maths'),
    absence('schulveranstaltung', 3, 'maths'),
  ];
  expect(missedLessonCount(absences, 'maths', createDayResolver(buildTimetable()))).toBe(4);
});

test('openTasks leaves out past appointments, and puts tasks without a date last', () => {
  const of = (title: string, dueDate?: number, done = false) =>
    buildTask({ subjectId: 'maths', title, dueDate, done });
  const tasks = [
    of('irgendwann'),
    of('auch'),
    of('später', 2),
    of('bald', 1),
    of('fertig', 1, true),
    buildTask({ subjectId: 'maths', title: 'Exkursion', kind: 'termin', dueDate: 3 }),
    buildTask({ subjectId: 'maths', title: 'Elternsprechtag', kind: 'termin', dueDate: 0 }),
  ];
  expect(openTasks(tasks, 'maths', 1).map(({ title }) => title)).toEqual([
    'bald',
    'später',
    'Exkursion',
    'irgendwann',
    'auch',
  ]);
});
