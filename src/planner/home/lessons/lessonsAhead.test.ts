import { expect, test } from 'vitest';
import type { LessonChange } from '#/data/model/records.ts';
import { buildHoliday, buildLesson, buildSubject, buildTask } from '#/testing/buildRecords.ts';
import { tasksDueSoon } from '../tasksDueSoon.ts';
import { lessonsAhead, type Timetable } from './lessonsAhead.ts';
import { subjectsWithOpenHomework } from './subjectMarks.ts';

/** October 2026: the 19th is a Monday, and the clocks change on the 25th. */
const at = (day: number, hour = 0, minute = 0) => new Date(2026, 9, day, hour, minute);
const maths = buildSubject();
const lessons = [1, 2].flatMap((weekday) => [
  buildLesson({ id: `${weekday}b`, subjectId: maths.id, weekday, start: '09:00', end: '09:45' }),
  buildLesson({ id: `${weekday}a`, subjectId: maths.id, weekday }),
]);
const cancel = (day: number, ...lessonIds: string[]) => ({
  lessonChanges: lessonIds.map(
    (lessonId): LessonChange => ({ id: lessonId, lessonId, date: +at(day), kind: 'entfall' }),
  ),
});
const freeTuesday = { holidays: [buildHoliday('Ferien', '2026-10-20', '2026-10-23')] };

test.each<[rule: string, now: Date, given: Partial<Timetable>, hero: string, list: string[]]>([
  ['the next lesson also leads the list', at(19, 7, 50), {}, 'next 1a', ['1a', '1b']],
  ['the running one does not', at(19, 8, 20), {}, 'now 1a', ['1b']],
  ['a cancelled one is listed only', at(19, 8, 20), cancel(19, '1a'), 'next 1b', ['1a', '1b']],
  ['after school comes tomorrow', at(19, 9, 45), {}, 'tomorrow 2a', ['2b']],
  ['early when the last is cancelled', at(19, 8, 45), cancel(19, '1b'), 'tomorrow 2a', ['2b']],
  ['all of tomorrow is cancelled', at(19, 12), cancel(20, '2a', '2b'), '', ['2a', '2b']],
  ['no preview of a holiday', at(19, 12), freeTuesday, '', []],
  ['nor from a day without lessons', at(18, 20), {}, '', []],
])('lessonsAhead: %s', (_rule, now, given, hero, list) => {
  const timetable = { lessons, lessonChanges: [], subjects: [maths], holidays: [], ...given };
  const ahead = lessonsAhead({ ...timetable, weekOf: () => null }, now);
  expect(ahead.hero ? `${ahead.hero.when} ${ahead.hero.lesson.id}` : '').toBe(hero);
  expect(ahead.list.map(({ lesson }) => lesson.id)).toEqual(list);
});

test('homework is open up to the next day, also on the day of 25 hours', () => {
  const tasks = [
    buildTask({ subjectId: 'next day', dueDate: +at(26) }),
    buildTask({ subjectId: 'later', dueDate: +at(27) }),
    buildTask({ subjectId: 'undated' }),
    buildTask({ subjectId: 'undated project', kind: 'projekt' }),
    buildTask({ subjectId: 'appointment', kind: 'termin', dueDate: +at(25) }),
    buildTask({ subjectId: 'done', done: true }),
  ];
  expect([...subjectsWithOpenHomework(tasks, +at(25))]).toEqual(['next day', 'undated']);
});

test('tasks are due soon for three calendar days, and six are shown at most', () => {
  const due = (day: number) => buildTask({ title: String(day), dueDate: +at(day) });
  const tasks = [buildTask({ title: 'undated' }), due(27), due(26), due(12)];
  expect(tasksDueSoon(tasks, +at(23)).map(({ title }) => title)).toEqual(['12', '26', 'undated']);
  expect(tasksDueSoon(Array(8).fill(due(24)), +at(23))).toHaveLength(6);
});
