import { beforeEach, expect, test, vi } from 'vitest';
import { buildSubject } from '#/testing/buildRecords.ts';
import { restart, startWithYear } from '#/testing/testStore.ts';
import { db } from '../../clients/database.ts';
import type { Lesson } from '../../model/records.ts';
import { reactions } from '../core/reactions.ts';
import { useAppStore } from '../store.ts';

const store = useAppStore.getState;
const DAY = new Date(2026, 9, 5).getTime();
const NEXT_DAY = new Date(2026, 9, 6).getTime();
const republishTimetable = vi.fn();

let subjectId: string;

beforeEach(async () => {
  await startWithYear();
  ({ id: subjectId } = await store().addSubject(buildSubject({ name: 'Mathe' })));
  reactions.republishTimetable = republishTimetable;
  republishTimetable.mockClear();
});

function buildLesson(fields: Partial<Lesson> = {}): Omit<Lesson, 'id'> {
  return { subjectId, weekday: 1, start: '08:00', end: '08:45', ...fields };
}

test('deleting a lesson deletes its lesson changes', async () => {
  const lesson = await store().addLesson(buildLesson());
  const other = await store().addLesson(buildLesson({ start: '09:00' }));
  await store().setLessonChange({ lessonId: lesson.id, date: DAY, kind: 'entfall' });
  await store().setLessonChange({ lessonId: other.id, date: DAY, kind: 'entfall' });

  await store().deleteLesson(lesson.id);
  await restart();
  expect(store().lessons).toEqual([other]);
  expect(store().lessonChanges).toMatchObject([{ lessonId: other.id }]);
});

test('undoing restores a deleted lesson with its changes, and a change that was taken back', async () => {
  const { id: lessonId } = await store().addLesson(buildLesson());
  await store().setLessonChange({ lessonId, date: DAY, kind: 'entfall', note: 'S. 42' });
  const { lessons, lessonChanges } = store();
  for (const remove of [store().deleteLesson, (id: string) => store().clearLessonChange(id, DAY)]) {
    await remove(lessonId);
    expect(store().lessonChanges).toEqual([]);
    await store().undoHistoryEntry(store().undoHistory[0].id);
    await restart();
    expect(store()).toMatchObject({
      lessons: lessons.map(({ updatedAt, ...lesson }) => lesson),
      lessonChanges: lessonChanges.map(({ updatedAt, ...change }) => change),
    });
  }
});

test('adding, changing and deleting a lesson each update the shared timetable', async () => {
  const { id: lessonId } = await store().addLesson(buildLesson());
  await store().setLessonChange({ lessonId, date: DAY, kind: 'entfall' });
  await store().deleteLesson(lessonId);
  expect(republishTimetable).toHaveBeenCalledTimes(3);
});

test('deleting a subject updates the shared timetable, too', async () => {
  await store().deleteSubject(subjectId);
  expect(republishTimetable).toHaveBeenCalledOnce();
});

test('a second change of a lesson on one day replaces the first under the same id', async () => {
  const { id: lessonId } = await store().addLesson(buildLesson());
  const first = await store().setLessonChange({ lessonId, date: DAY, kind: 'entfall' });
  const second = await store().setLessonChange({ lessonId, date: DAY, kind: 'raum', room: 'A1' });
  expect(second).toMatchObject({ id: first.id, createdAt: first.createdAt, schoolYearId: 'year' });
  expect(store().lessonChanges).toEqual([second]);
});

test('clearLessonChange removes only the change of the given day', async () => {
  const { id: lessonId } = await store().addLesson(buildLesson());
  await store().setLessonChange({ lessonId, date: DAY, kind: 'entfall' });
  await store().clearLessonChange(lessonId, NEXT_DAY);
  expect(store().lessonChanges).toHaveLength(1);
  await store().clearLessonChange(lessonId, DAY);
  expect(store().lessonChanges).toEqual([]);
});

test('splitUpperSchedule gives each year of the upper school lessons of its own', async () => {
  await startWithYear({ oberstufe: true });
  const { id: lessonId } = await store().addLesson(buildLesson());
  expect(store().lessons[0]).not.toHaveProperty('upperPeriod');
  const nextYear = new Date(2027, 8, 20).getTime();
  await store().setLessonChange({ lessonId, date: DAY, kind: 'entfall' });
  await store().setLessonChange({ lessonId, date: nextYear, kind: 'raum', room: 'A1' });

  expect(await store().splitUpperSchedule()).toBe(1);
  expect(await store().splitUpperSchedule()).toBe(0);
  expect(store().lessons).toHaveLength(1);
  expect(await db.lessons.count()).toBe(2);
  // Changes on single days stay with the lesson that takes place on that day.
  const changesOf = (id: string) => db.lessonChanges.where({ lessonId: id }).toArray();
  expect(await changesOf(lessonId)).toMatchObject([{ date: DAY }]);

  await store().setActiveTerm(3);
  expect(await changesOf(store().lessons[0].id)).toMatchObject([{ date: nextYear, room: 'A1' }]);
  expect((await store().addLesson(buildLesson())).upperPeriod).toBe('upper-13');
});
