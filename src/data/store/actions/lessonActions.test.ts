import { beforeEach, expect, test, vi } from 'vitest';
import { buildSubject } from '#/testing/buildRecords.ts';
import { restart, startWithYear } from '#/testing/testStore.ts';
import { db } from '../../clients/database.ts';
import type { Lesson } from '../../model/records.ts';
import type { SchedulePayload } from '../../model/schedulePayload.ts';
import { connectReactions, NO_REACTIONS } from '../core/reactions.ts';
import { useAppStore } from '../store.ts';

const store = useAppStore.getState;
const DAY = new Date(2026, 9, 5).getTime();
const republishSchedule = vi.fn();

let subjectId: string;

beforeEach(async () => {
  await startWithYear();
  ({ id: subjectId } = await store().addSubject(buildSubject({ name: 'Mathe' })));
  connectReactions({ ...NO_REACTIONS, republishSchedule });
  republishSchedule.mockClear();
});

function buildLesson(fields: Partial<Lesson> = {}): Omit<Lesson, 'id'> {
  return { subjectId, weekday: 1, start: '08:00', end: '08:45', ...fields };
}

test('a deleted lesson takes its changes along', async () => {
  const lesson = await store().addLesson(buildLesson());
  const other = await store().addLesson(buildLesson({ start: '09:00' }));
  await store().setLessonChange({ lessonId: lesson.id, date: DAY, kind: 'entfall' });
  await store().setLessonChange({ lessonId: other.id, date: DAY, kind: 'entfall' });

  await store().deleteLesson(lesson.id);
  expect(republishSchedule).toHaveBeenCalledTimes(5);
  await restart();
  expect(store().lessons).toEqual([other]);
  expect(store().lessonChanges).toMatchObject([{ lessonId: other.id }]);
});

test('a lesson has one change a day, which keeps its id', async () => {
  const { id: lessonId } = await store().addLesson(buildLesson());
  const first = await store().setLessonChange({ lessonId, date: DAY, kind: 'entfall' });
  const second = await store().setLessonChange({ lessonId, date: DAY, kind: 'raum', room: 'A1' });
  expect(second).toMatchObject({ id: first.id, createdAt: first.createdAt, schoolYearId: 'year' });
  expect(store().lessonChanges).toEqual([second]);

  await store().clearLessonChange(lessonId, DAY + 1);
  expect(store().lessonChanges).toHaveLength(1);
  await store().clearLessonChange(lessonId, DAY);
  expect(store().lessonChanges).toEqual([]);
});

test('upper school: after the split, each year has lessons of its own', async () => {
  await startWithYear({ oberstufe: true });
  await store().addLesson(buildLesson());
  expect(store().lessons[0]).not.toHaveProperty('upperPeriod');

  expect(await store().splitUpperSchedule()).toBe(1);
  expect(await store().splitUpperSchedule()).toBe(0);
  expect(store().lessons).toHaveLength(1);
  expect(await db.lessons.count()).toBe(2);

  useAppStore.setState({ activeTerm: 3 });
  expect((await store().addLesson(buildLesson())).upperPeriod).toBe('upper-13');
});

const PAYLOAD: SchedulePayload = {
  version: 1,
  weekRotation: {
    pattern: ['Rot', 'Blau'],
    anchorMonday: '2026-09-14',
    anchorIndex: 0,
    skipHolidayWeeks: false,
  },
  subjects: [
    { ...buildSubject({ id: 'm', name: 'mathe ' }) },
    { ...buildSubject({ id: 'd', name: 'Deutsch' }) },
  ],
  lessons: [
    { id: '1', subjectId: 'm', weekday: 1, start: '08:00', end: '08:45', weeks: ['rot'] },
    { id: '2', subjectId: 'd', weekday: 1, start: '09:00', end: '09:45', weeks: ['Grün'] },
  ],
};

test('importSharedSchedule, replace: subjects match by name, weeks and lessons are new', async () => {
  await store().addLesson(buildLesson({ weekday: 5 }));
  const elsewhere = await store().addLesson(
    buildLesson({ schoolYearId: 'last-year', weeks: ['gone'] }),
  );

  expect(await store().importSharedSchedule(PAYLOAD, 'replace')).toEqual({
    subjectsAdded: 1,
    subjectsMatched: 1,
    lessonsAdded: 2,
    lessonsReplaced: 1,
  });
  await restart();
  const { lessons, settings, subjects } = store();
  expect(subjects.map(({ name }) => name)).toEqual(['Deutsch', 'Mathe']);
  expect(settings?.weekRotation?.weeks.map(({ name }) => name)).toEqual(['Rot', 'Blau']);
  const [red] = settings?.weekRotation?.weeks ?? [];
  expect(lessons.find((lesson) => lesson.subjectId === subjectId)?.weeks).toEqual([red.id]);
  expect(lessons.find((lesson) => lesson.subjectId !== subjectId)).not.toHaveProperty('weeks');
  expect(await db.lessons.get(elsewhere.id)).not.toHaveProperty('weeks');
});

test('importSharedSchedule, append: weeks map onto those that are there', async () => {
  await store().addLesson(buildLesson({ weekday: 5 }));
  await store().enableWeekRotation('empty');
  const weeks = [
    { id: 'x', name: 'ROT' },
    { id: 'y', name: 'Blau' },
  ];
  await store().updateWeekRotation({ weeks });
  const { lessonsReplaced } = await store().importSharedSchedule(PAYLOAD, 'append');
  expect(lessonsReplaced).toBe(0);
  expect(store().settings?.weekRotation?.weeks).toEqual(weeks);
  expect(store().lessons.map((lesson) => lesson.weeks)).toContainEqual(['x']);
});

test('importSharedSchedule: a failure in between leaves the old timetable', async () => {
  const lesson = await store().addLesson(buildLesson());
  vi.spyOn(db.settings, 'put').mockRejectedValueOnce(new Error('disk full'));
  await expect(store().importSharedSchedule(PAYLOAD, 'replace')).rejects.toThrow('disk full');
  await restart();
  expect(store().lessons).toEqual([lesson]);
  expect(store().subjects).toHaveLength(1);
});

test('importSharedSchedule: needs a school year', async () => {
  await db.delete({ disableAutoOpen: false });
  await restart();
  await expect(store().importSharedSchedule(PAYLOAD, 'append')).rejects.toThrow(
    'Kein aktives Schuljahr – leg erst eines an.',
  );
});
