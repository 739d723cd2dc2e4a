import { expect, test } from 'vitest';
import { missesLesson } from '#/data/calendar/missedLessons.ts';
import type { Task } from '#/data/model/records.ts';
import { buildAbsence, buildGrade, buildLesson, buildTask } from '#/testing/buildRecords.ts';
import {
  buildDayAbsences,
  buildDayItems,
  itemKey,
  keepUnchangedDays,
  matchItemsToLessons,
} from './dayItems.ts';
import { daySheetContents, lessonSheetContents } from './sheetContents.ts';

// The clocks go back on Sunday the 25th.
const october = (day: number, hour = 0) => new Date(2026, 9, day, hour).getTime();
const MONDAY = october(19);
const task = (id: string, fields?: Partial<Task>) => buildTask({ id, dueDate: MONDAY, ...fields });
const exam = (id: string, date = MONDAY, isPending = true) =>
  buildGrade({ id, subjectId: 'maths', date, isPending });
const ids = (records: { id: string }[] = []) => records.map(({ id }) => id);

test('a day lists exams, then open tasks by priority, then done ones', () => {
  const days = buildDayItems({
    tasks: [
      task('done', { done: true, priority: 3 }),
      task('low', { priority: 1 }),
      task('late', { dueDate: october(19, 23) }),
      task('high', { priority: 3 }),
      task('undated', { dueDate: undefined }),
    ],
    grades: [exam('given', MONDAY, false), exam('no-date', 0)],
  });
  expect([...days.keys()]).toEqual([MONDAY]);
  expect(days.get(MONDAY)?.map(itemKey)).toEqual(['given', 'high', 'late', 'low', 'done']);
});

test('when a task changes, the lists of the other days stay the same objects', () => {
  const [kept, ticked] = [task('kept'), task('ticked', { dueDate: october(20) })];
  const before = buildDayItems({ tasks: [kept, ticked] });
  const after = keepUnchangedDays(
    before,
    buildDayItems({ tasks: [kept, { ...ticked, done: true }] }),
  );
  expect(after.get(MONDAY)).toBe(before.get(MONDAY));
  expect(after.get(october(20))?.[0].task?.done).toBe(true);
});

test("each lesson shows one test or appointment, and a subject's first lesson shows all its homework", () => {
  const lessons = ['first', 'second'].map((id) => buildLesson({ id, subjectId: 'maths' }));
  const items = buildDayItems({
    tasks: [
      task('trip', { kind: 'termin', subjectId: 'maths', priority: 3 }),
      task('open', { subjectId: 'maths' }),
      task('done', { subjectId: 'maths', done: true }),
      task('art', { subjectId: 'art' }),
    ],
    grades: [exam('one'), exam('two')],
  }).get(MONDAY);

  const matches = matchItemsToLessons(lessons, items ?? []);
  expect([...matches.matchedForLesson].map(([id, item]) => [id, itemKey(item)])).toEqual([
    ['first', 'one'],
    ['second', 'two'],
  ]);
  expect(ids(matches.tasksForLesson.get('first'))).toEqual(['open', 'done']);
  expect([...matches.openTasksForLesson]).toEqual([['first', 1]]);
  expect(matches.leftover.map(itemKey)).toEqual(['trip', 'art']);
});

const lesson = { subjectId: 'sport', start: '08:00', end: '08:45' };

test('an absence covers each of its days across the clock change', () => {
  const days = buildDayAbsences([buildAbsence({ startDate: october(24), endDate: october(26) })]);
  expect([...days.keys()]).toEqual([october(24), october(25), october(26)]);
});

test('an absence of single lessons covers only their days', () => {
  const missed = [october(5), october(12)].map((date) => ({ ...lesson, date }));
  const absence = {
    startDate: october(5),
    endDate: october(16),
    scope: 'lessons' as const,
    missed,
  };
  expect([...buildDayAbsences([buildAbsence(absence)]).keys()]).toEqual([october(5), october(12)]);
});

test("the day sheet lists the day's entries, and the lesson sheet lists the subject's coming entries", () => {
  const entries = {
    tasks: [
      task('done', { subjectId: 'maths', done: true, priority: 3 }),
      task('low', { subjectId: 'maths', priority: 1 }),
      task('past', { subjectId: 'maths', kind: 'termin', dueDate: october(18) }),
      task('trip', { subjectId: 'maths', kind: 'termin' }),
    ],
    grades: [
      exam('next-week', october(26)),
      exam('given', MONDAY, false),
      exam('missed', october(18)),
      exam('planned'),
    ],
  };
  const day = daySheetContents(entries, MONDAY, () => '');
  expect([day.exams, day.appointments, day.tasks].map(ids)).toEqual([
    ['planned', 'given'],
    ['trip'],
    ['low', 'done'],
  ]);
  const lesson = lessonSheetContents(entries, MONDAY, 'maths');
  expect([lesson.exams, lesson.appointments, lesson.tasks].map(ids)).toEqual([
    ['given', 'planned', 'next-week'],
    ['trip'],
    ['low'],
  ]);
});

test('an absence from single lessons does not include the other lessons of the day', () => {
  const missed = { date: MONDAY, subjectId: 'maths', start: '10:00', end: '10:45' };
  const absence = buildAbsence({ scope: 'lessons', missed: [missed] });
  expect(missesLesson(absence, buildLesson({ subjectId: 'maths', start: '10:00' }))).toBe(true);
  expect(missesLesson(absence, buildLesson({ subjectId: 'maths', start: '08:00' }))).toBe(false);
});
