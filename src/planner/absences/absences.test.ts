import { expect, test } from 'vitest';
import type { MissedLesson } from '#/data/model/records.ts';
import { buildAbsence, buildHoliday, buildLesson, buildTimetable } from '#/testing/buildRecords.ts';
import { singleLessonTotals, summarizeAbsences } from './absenceSummary.ts';
import {
  absenceOnDay,
  addSchoolDays,
  missedLessonsInRange,
  schoolDaysInRange,
} from './absences.ts';

/** October 2026: the 5th is a Monday, and the clocks change on the 25th. */
const october = (day: number) => new Date(2026, 9, day).getTime();
const freeWednesday = [buildHoliday('Projekttag', '2026-10-07', '2026-10-07')];
const missed = (day: number, ...subjectIds: string[]): MissedLesson[] =>
  subjectIds.map((subjectId) => ({ date: october(day), subjectId, start: '08:00', end: '08:45' }));

test.each<[rule: string, first: number, last: number, days: number[]]>([
  ['holidays and the weekend are left out', 5, 11, [5, 6, 8, 9]],
  ['a Saturday is no school day', 10, 10, []],
  ['a range that runs backwards is empty', 6, 5, []],
  ['the clock change loses no day', 23, 26, [23, 26]],
])('schoolDaysInRange: %s', (_rule, first, last, days) => {
  expect(schoolDaysInRange(october(first), october(last), freeWednesday)).toEqual(
    days.map(october),
  );
});

test.each<[rule: string, from: number, count: number, day: number | null]>([
  ['no day for a count of 0', 8, 0, null],
  ['over the weekend', 8, 3, october(13)],
  ['over a holiday', 5, 3, october(9)],
  ['over the clock change', 23, 1, october(26)],
])('addSchoolDays: %s', (_rule, from, count, day) => {
  expect(addSchoolDays(october(from), count, freeWednesday)).toBe(day);
});

test('missed lessons depend on rotation weeks and holidays, and are sorted by time', () => {
  const lessons = [
    buildLesson({ subjectId: 'late', start: '10:00' }),
    buildLesson({ subjectId: 'a-week', weeks: ['a'] }),
    buildLesson({ subjectId: 'wednesday', weekday: 3 }),
  ];
  const weekOf = (date: Date) => (date.getDate() < 12 ? 'a' : 'b');
  const found = missedLessonsInRange(october(5), october(12), lessons, weekOf, freeWednesday);
  expect(found.map(({ date, subjectId }) => [date, subjectId])).toEqual([
    [october(5), 'a-week'],
    [october(5), 'late'],
    [october(12), 'late'],
  ]);
});

test('school events add no missed days or lessons, but count as open while they wait for an excuse', () => {
  const single = { startDate: october(12), scope: 'lessons', status: 'entschuldigt' } as const;
  const absences = [
    buildAbsence({ startDate: october(5), endDate: october(9), missed: missed(5, 'm', 'd') }),
    buildAbsence({ startDate: october(13), status: 'unentschuldigt', missed: missed(13, 'm') }),
    buildAbsence({ ...single, missed: missed(12, 'm') }),
    buildAbsence({ ...single, missed: missed(12, 'e') }),
    buildAbsence({ startDate: october(14), kind: 'schulveranstaltung', missed: missed(14, 'm') }),
    buildAbsence({ ...single, kind: 'schulveranstaltung', missed: missed(12, 'm') }),
  ];
  const timetable = buildTimetable({ holidays: freeWednesday });
  expect(summarizeAbsences(absences, timetable)).toEqual({
    days: 5,
    hours: 5,
    hoursBySubjectId: new Map(Object.entries({ m: 3, d: 1, e: 1 })),
    unexcusedDays: 1,
    unexcusedHours: 1,
    openCount: 2,
  });
  expect(singleLessonTotals(absences, timetable)).toEqual({ hours: 2, days: 1 });
});

test('a day or lesson that is part of several absences is counted once', () => {
  const monday = { startDate: october(5), missed: missed(5, 'm', 'd') };
  const absences = [
    buildAbsence({ ...monday, scope: 'lessons', missed: missed(5, 'm') }),
    buildAbsence(monday),
    buildAbsence({ ...monday, endDate: october(6), missed: [...monday.missed, ...missed(6, 'm')] }),
  ];
  expect(summarizeAbsences(absences, buildTimetable())).toMatchObject({ days: 2, hours: 3 });
  expect(singleLessonTotals(absences, buildTimetable())).toEqual({ hours: 0, days: 0 });
});

test('lessons that were cancelled or fell on a day off are not missed, also if that is entered later', () => {
  const lessons = ['08:00', '09:00'].map((start) =>
    buildLesson({ id: start, subjectId: 'm', weekday: 1, start, end: `${start.slice(0, 3)}45` }),
  );
  const ill = buildAbsence({
    startDate: october(5),
    endDate: october(6),
    missed: [
      ...lessons.map(({ start, end }) => ({ date: october(5), subjectId: 'm', start, end })),
      ...missed(6, 'm'),
    ],
  });
  const trip = { startDate: october(6), endDate: october(6), kind: 'schulveranstaltung' } as const;
  const timetable = buildTimetable({
    lessons,
    lessonChanges: [{ id: 'c', lessonId: '09:00', date: october(5), kind: 'entfall' }],
    absences: [ill, buildAbsence(trip)],
  });
  expect(summarizeAbsences([ill], timetable)).toMatchObject({ days: 2, hours: 1 });
});

test('an absence from Sport for weeks does not stand for the day, on which the pupil can be ill, too', () => {
  const monday = october(5);
  const [sport, maths] = ['sport', 'maths'].map((subjectId) => buildLesson({ subjectId }));
  const exemption = buildAbsence({
    scope: 'lessons',
    startDate: monday,
    endDate: october(30),
    missed: missed(5, 'sport'),
  });
  expect(absenceOnDay([exemption], monday)).toBeUndefined();
  expect(absenceOnDay([exemption], monday, maths)).toBeUndefined();
  expect(absenceOnDay([exemption], monday, sport)).toBe(exemption);
  const illness = buildAbsence({ startDate: monday, endDate: monday });
  expect(absenceOnDay([exemption, illness], monday)).toBe(illness);
});
