import { expect, test } from 'vitest';
import { buildLesson, buildTask, buildTimetable } from '#/testing/buildRecords.ts';
import type { Task } from '../model/records.ts';
import { createDayResolver } from './dayResolution.ts';
import { createDueDays } from './dueDays.ts';

/** October 2026: the 19th is a Monday. */
const at = (day: number, hour = 0, minute = 0) => new Date(2026, 9, day, hour, minute);

// Maths on Monday (twice) and Wednesday.
const lessons = [
  buildLesson({ subjectId: 'maths', weekday: 1 }),
  buildLesson({ subjectId: 'maths', weekday: 1, start: '08:45', end: '09:30' }),
  buildLesson({ subjectId: 'maths', weekday: 3 }),
];
const resolveDay = createDayResolver(buildTimetable({ lessons }));

test.each<[rule: string, created: Date, now: Date, fields: Partial<Task>, due: Date | null]>([
  ['in the next lesson', at(18, 15), at(18, 16), {}, at(19)],
  ['today, if entered before school', at(19, 7), at(19, 7, 5), {}, at(19)],
  [
    'not in the lesson in which it was entered, nor its second half',
    at(19, 8, 40),
    at(19),
    {},
    at(21),
  ],
  ['in the lesson after, once the next one is over', at(18), at(19, 10), {}, at(21)],
  ['on its date', at(18), at(18), { dueDate: +at(23) }, at(23)],
  ['never, without a lesson', at(18), at(18), { subjectId: 'art' }, null],
  ['never, if done', at(18), at(18), { done: true }, null],
  ['never, unless it is homework', at(18), at(18), { kind: 'projekt' }, null],
])('homework is due %s', (_rule, created, now, fields, due) => {
  const task = buildTask({ subjectId: 'maths', createdAt: +created, ...fields });
  expect(createDueDays(resolveDay, now)(task) ?? null).toBe(due && +due);
});
