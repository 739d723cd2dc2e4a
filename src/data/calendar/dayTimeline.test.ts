import { expect, test } from 'vitest';
import type { Lesson, LessonChange, Subject } from '../model/records.ts';
import {
  applyLessonChanges,
  buildDayTimeline,
  lessonChangeCaption,
  lessonChangeLabel,
} from './dayTimeline.ts';

const MONDAY = new Date(2026, 4, 4);
const lesson = (fields?: Partial<Lesson>): Lesson => ({
  id: 'l1',
  subjectId: 'maths',
  weekday: 1,
  start: '08:00',
  end: '08:45',
  room: 'B 114',
  ...fields,
});
const change = (fields?: Partial<LessonChange>): LessonChange => ({
  id: 'c1',
  lessonId: 'l1',
  date: MONDAY.getTime(),
  kind: 'raum',
  ...fields,
});

test('lessons without a change stay the same objects', () => {
  const lessons = [lesson(), lesson({ id: 'l2' })];
  const otherDay = change({ date: new Date(2026, 4, 5).getTime() });
  const unknownLesson = change({ lessonId: 'gone' });
  expect(applyLessonChanges(lessons, [otherDay, unknownLesson], MONDAY)).toBe(lessons);

  const [changed, untouched] = applyLessonChanges(lessons, [change({ room: 'C 012' })], MONDAY);
  expect(untouched).toBe(lessons[1]);
  expect(changed).toMatchObject({ room: 'C 012', before: { room: 'B 114' } });
});

test.each<[rule: string, changes: LessonChange[], room: string]>([
  [
    'a change entered by hand wins over a newer one from another source',
    [
      change({ room: 'hand', source: 'manual', updatedAt: 1 }),
      change({ room: 'plan', updatedAt: 9 }),
    ],
    'hand',
  ],
  [
    'of two changes from the same source, the newer one wins',
    [change({ room: 'new', updatedAt: 9 }), change({ room: 'old', updatedAt: 1 })],
    'new',
  ],
  [
    'changes that were never updated are compared by their time of creation',
    [change({ room: 'old', createdAt: 1 }), change({ room: 'new', createdAt: 2 })],
    'new',
  ],
  ['with equal times, the first change wins', [change({ room: 'a' }), change({ room: 'b' })], 'a'],
])('%s', (_rule, changes, room) => {
  expect(applyLessonChanges([lesson()], changes, MONDAY)[0].room).toBe(room);
});

test.each<[rule: string, fields: Partial<LessonChange>, caption: string | null]>([
  ['cancelled with a note', { kind: 'entfall', note: ' Wandertag ' }, 'Wandertag'],
  ['cancelled without a note', { kind: 'entfall', note: ' ' }, null],
  [
    'substitution in the same room',
    { kind: 'vertretung', teacher: 'Fr. Huber', room: 'B 114' },
    'bei Fr. Huber · B 114',
  ],
  [
    'substitution plans write "$" for "Sch"',
    { kind: 'vertretung', teacher: 'Fr. $midt' },
    'bei Fr. Schmidt · B 114',
  ],
  ['new room', { kind: 'raum', room: 'C 012' }, 'B 114 → C 012'],
  ['moved', { kind: 'verlegung', start: '10:00' }, '08:00 → 10:00'],
  ['only the end moved: start is shown', { kind: 'verlegung', end: '09:00' }, 'jetzt 08:00 Uhr'],
])('caption: %s', (_rule, fields, caption) => {
  const [overlaid] = applyLessonChanges([lesson()], [change(fields)], MONDAY);
  expect(lessonChangeCaption(overlaid)).toBe(caption);
});

test('a substitution without teacher and room shows its note', () => {
  const substitution = change({ kind: 'vertretung', note: 'Aufgaben im Buch' });
  const [overlaid] = applyLessonChanges([lesson({ room: undefined })], [substitution], MONDAY);
  expect(lessonChangeCaption(overlaid)).toBe('Aufgaben im Buch');
  expect(overlaid.before).toBeUndefined();
  expect(lessonChangeLabel(overlaid)).toEqual({ label: 'VERTRETUNG', short: 'VTR.' });
  expect(lessonChangeLabel(lesson())).toBeNull();
});

test('the timeline has a break only where time is left between lessons', () => {
  const maths = { id: 'maths' } as Subject;
  const lessons = [
    lesson({ id: 'l3', start: '09:50', end: '10:35', subjectId: 'deleted' }),
    lesson(),
    lesson({ id: 'l2', start: '08:45', end: '09:30' }),
    lesson({ id: 'l4', weekday: 2 }),
  ];
  const timeline = buildDayTimeline(lessons, [maths], MONDAY);
  expect(timeline.map(({ kind, durationMin }) => [kind, durationMin])).toEqual([
    ['lesson', 45],
    ['lesson', 45],
    ['break', 20],
    ['lesson', 45],
  ]);
  expect(timeline[0]).toMatchObject({ subject: maths });
  expect(timeline[3]).toMatchObject({ subject: undefined });
});
