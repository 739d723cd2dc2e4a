import { expect, test } from 'vitest';
import { createDayResolver, type Timetable } from '#/data/calendar/dayResolution.ts';
import type { AbsenceKind, LessonChange, Task } from '#/data/model/records.ts';
import {
  buildAbsence,
  buildHoliday,
  buildLesson,
  buildPublicHoliday,
  buildSubject,
  buildTask,
} from '#/testing/buildRecords.ts';
import { tasksDueSoon } from '../tasksDueSoon.ts';
import { lessonsAhead } from './lessonsAhead.ts';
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
const away = (day: number, kind: AbsenceKind) => ({
  absences: [buildAbsence({ kind, startDate: +at(day), endDate: +at(day) })],
});
const double = buildLesson({ subjectId: maths.id, weekday: 1, start: '08:00', end: '09:30' });
const publicMonday = { holidays: [buildPublicHoliday('Feiertag', '2026-10-19')] };

function resolver(given: Partial<Timetable>) {
  const timetable = { lessons, lessonChanges: [], absences: [], holidays: [], ...given };
  return createDayResolver({ ...timetable, weekOf: () => null });
}

test.each<[rule: string, now: Date, given: Partial<Timetable>, hero: string, list: string[]]>([
  ['the next lesson is also in the list', at(19, 7, 50), {}, 'next 1a', ['1a', '1b']],
  ['the running lesson is not in the list', at(19, 8, 20), {}, 'now 1a', ['1b']],
  ['a cancelled lesson is only listed', at(19, 8, 20), cancel(19, '1a'), 'next 1b', ['1a', '1b']],
  ["after school, tomorrow's first lesson is not listed", at(19, 9, 45), {}, 'tomorrow 2a', ['2b']],
  ['school ends early if 1b is cancelled', at(19, 8, 45), cancel(19, '1b'), 'tomorrow 2a', ['2b']],
  ['all of tomorrow is cancelled', at(19, 12), cancel(20, '2a', '2b'), '', ['2a', '2b']],
  ['a holiday tomorrow has no lessons', at(19, 12), freeTuesday, '', []],
  ['a public holiday has no lessons', at(19, 7, 50), publicMonday, '', []],
  ['no lesson is next while the pupil is ill', at(19, 7, 50), away(19, 'krank'), '', []],
  [
    "the trip's day has no lessons on the evening before",
    at(19, 12),
    away(20, 'schulveranstaltung'),
    '',
    [],
  ],
  [
    'after the trip, tomorrow is shown',
    at(19, 12),
    away(19, 'schulveranstaltung'),
    'tomorrow 2a',
    ['2b'],
  ],
  ['a Sunday has no lessons', at(18, 12), {}, '', []],
  ['on Sunday evening, Monday is shown', at(18, 18), {}, 'tomorrow 1a', ['1b']],
])('lessonsAhead: %s', (_rule, now, given, hero, list) => {
  const ahead = lessonsAhead(resolver(given), [maths], now);
  expect(ahead.hero ? `${ahead.hero.when} ${ahead.hero.lesson.id}` : '').toBe(hero);
  expect(ahead.list.map(({ lesson }) => lesson.id)).toEqual(list);
});

test.each<[rule: string, now: Date, given: Partial<Timetable>, count: number]>([
  [
    "the number of tomorrow's lessons does not include cancelled ones",
    at(19, 12),
    cancel(20, '2a'),
    1,
  ],
  ['a double lesson counts as two', at(19, 7), { lessons: [double] }, 2],
  ['there is none on a sick day', at(19, 7), away(19, 'krank'), 0],
])('%s', (_rule, now, given, count) => {
  expect(lessonsAhead(resolver(given), [maths], now).count).toBe(count);
});

const dueDateOf = ({ dueDate }: Pick<Task, 'dueDate'>) => dueDate;

test('a subject is marked for a task that is due on the shown day or earlier', () => {
  const tasks = [
    buildTask({ subjectId: 'overdue', dueDate: +at(24) }),
    buildTask({ subjectId: 'due', dueDate: +at(25, 23) }),
    buildTask({ subjectId: 'later', dueDate: +at(26) }),
    buildTask({ subjectId: 'undated' }),
    buildTask({ subjectId: 'appointment', kind: 'termin', dueDate: +at(25) }),
    buildTask({ subjectId: 'done', dueDate: +at(25), done: true }),
  ];
  expect([...subjectsWithOpenHomework(tasks, +at(25), dueDateOf)]).toEqual(['overdue', 'due']);
});

test.each<[rule: string, dueDays: (number | null)[], shown: (number | null)[]]>([
  ['up to three calendar days ahead', [12, 26, 27, null], [12, 26, null]],
  ['at most six tasks', [1, 2, 3, 4, 5, 6, 7, null], [1, 2, 3, 4, 5, 6]],
  ['always those of today and tomorrow', [1, 2, 3, 4, 5, 6, 23, 24, 25], [1, 2, 3, 4, 23, 24]],
  ['more than six when all are due by tomorrow', [1, ...Array(7).fill(24)], Array(7).fill(24)],
])('tasks due soon on the 23rd: %s', (_rule, dueDays, shown) => {
  const open = dueDays.map((day) => buildTask({ dueDate: day === null ? undefined : +at(day) }));
  const days = tasksDueSoon(open, +at(23), dueDateOf).map(({ dueDate }) => dueDate ?? null);
  expect(days).toEqual(shown.map((day) => day && +at(day)));
});
