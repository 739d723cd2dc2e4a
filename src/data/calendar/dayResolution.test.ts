import { expect, test } from 'vitest';
import { buildAbsence, buildHoliday, buildLesson, buildTimetable } from '#/testing/buildRecords.ts';
import type { Absence } from '../model/records.ts';
import { createDayResolver, holidayWeekOf } from './dayResolution.ts';

const october = (day: number) => new Date(2026, 9, day).getTime();
const MONDAY = october(19);
const ids = (lessons: { id: string }[]) => lessons.map(({ id }) => id);

test('a day has the lessons of its rotation week with their changes, and none on a holiday', () => {
  const holidays = [
    buildHoliday('Brückentag', '2026-10-26', '2026-10-26'),
    buildHoliday('Herbstferien', '2026-10-20', '2026-10-30'),
  ];
  const timetable = buildTimetable({
    lessons: [
      buildLesson({ id: 'moved' }),
      buildLesson({ id: 'b', start: '09:00', weeks: ['b'] }),
      buildLesson({ id: 'a', weeks: ['a'] }),
    ],
    lessonChanges: [
      { id: 'c', lessonId: 'moved', date: MONDAY, kind: 'verlegung', start: '11:00' },
    ],
    holidays,
    weekOf: () => 'b',
  });
  const resolve = createDayResolver(timetable);
  expect(ids(resolve(MONDAY).dayLessons)).toEqual(['b', 'moved']);
  expect(resolve(october(26))).toMatchObject({ holiday: { name: 'Herbstferien' }, dayLessons: [] });
  expect(holidayWeekOf(holidays, new Date(MONDAY))).toBeNull();
  expect(holidayWeekOf(holidays, new Date(october(26)))?.name).toBe('Herbstferien');
});

test.each<
  [rule: string, absence: Partial<Absence>, shown: string[], own: string[], held: string[]]
>([
  ['none when ill', { kind: 'krank' }, ['early', 'cancelled', 'late'], [], []],
  ['none on a school event, and nobody has', { kind: 'schulveranstaltung' }, [], [], []],
  [
    'only the lessons that are not missed',
    { scope: 'lessons', missed: [{ date: MONDAY, subjectId: 'a', start: '08:00', end: '08:45' }] },
    ['early', 'cancelled', 'late'],
    ['cancelled', 'late'],
    ['late'],
  ],
])('the pupil has %s', (_rule, absence, shown, own, held) => {
  const timetable = buildTimetable({
    lessons: [
      buildLesson({ id: 'early', subjectId: 'a', start: '08:00' }),
      buildLesson({ id: 'cancelled', subjectId: 'b', start: '09:00' }),
      buildLesson({ id: 'late', subjectId: 'a', start: '10:00' }),
    ],
    lessonChanges: [{ id: 'c', lessonId: 'cancelled', date: MONDAY, kind: 'entfall' }],
    absences: [buildAbsence({ startDate: MONDAY, ...absence })],
  });
  const resolve = createDayResolver(timetable);
  const { dayLessons, ownLessons, heldLessons } = resolve(MONDAY);
  expect([dayLessons, ownLessons, heldLessons].map(ids)).toEqual([shown, own, held]);
  expect(resolve(october(26)).ownLessons).toHaveLength(3);
});
