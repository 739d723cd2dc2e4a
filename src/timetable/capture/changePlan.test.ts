import { beforeEach, expect, test } from 'vitest';
import { useAppStore } from '#/data/store/store.ts';
import { buildLesson, buildSubject } from '#/testing/buildRecords.ts';
import { addLessons, storedLessons, weekId } from '#/testing/storedLessons.ts';
import { startWithYear } from '#/testing/testStore.ts';
import { changeCount, planTimetableChanges } from './changePlan.ts';
import {
  hasSameLessons,
  mergeAiEditRows,
  type RecognizedLessonRow,
  recognizedDraftRows,
  storedDraftRows,
  type TimetableDraftRow,
} from './draftRows.ts';

const store = useAppStore.getState;

function row(subjectName: string, fields?: Partial<RecognizedLessonRow>): RecognizedLessonRow {
  return { subjectName, weekday: 1, start: '08:00', end: '08:45', ...fields };
}

let subjectId: string;

beforeEach(async () => {
  await startWithYear();
  ({ id: subjectId } = await store().addSubject(buildSubject({ name: 'Kunst' })));
});

async function applyEdit(edit: (rows: TimetableDraftRow[]) => TimetableDraftRow[]) {
  const week = weekId('A') || null;
  const loaded = storedDraftRows(store().lessons, store().subjects, week);
  const rows = edit(loaded);
  await store().writeTimetable((stored) => planTimetableChanges(loaded, rows, week, stored));
  return changeCount(loaded, rows);
}

// Lessons are written as for `addLessons`: the room, and after a colon the weeks.
test.each<[edited: string, before: string[], room: string | null, after: string[]]>([
  ['all lessons', ['old'], 'new', ['new']],
  ['all lessons', ['old'], null, []],
  ['the lessons of week A', ['b:B', 'old:A'], 'new', ['b:B', 'new:A']],
  ['the lessons of week A', ['b:B', 'old'], 'new', ['b:B', 'new:A', 'old:B']],
  ['the lessons of week A', ['old:AB'], null, ['old:B']],
])(
  'giving %s in %o the room %s (null deletes them) leaves %o',
  async (_edited, before, room, after) => {
    await addLessons(subjectId, before);
    const edit = (old: TimetableDraftRow[]) => (room ? old.map((row) => ({ ...row, room })) : []);
    expect(await applyEdit(edit)).toBe(1);
    expect(await storedLessons()).toEqual(after);
  },
);

test('a lesson that the AI moves keeps its id and subject, but not a room that the AI leaves out', async () => {
  const twin = await store().addSubject(buildSubject({ name: 'Kunst' }));
  const { id } = await store().addLesson(buildLesson({ subjectId: twin.id, room: '204' }));
  await store().reorderSubjects([subjectId, twin.id]);
  expect(await applyEdit((rows) => rows)).toBe(0);

  await applyEdit((rows) => mergeAiEditRows(rows, [row('kunst', { start: '8:05' })]));
  expect(store().lessons).toMatchObject([{ id, subjectId: twin.id, start: '08:05' }]);
  expect(store().lessons[0]).not.toHaveProperty('room');
});

test('a moved row does not take over the id of an unchanged one', () => {
  const old = recognizedDraftRows([row('Mathe'), row('Mathe', { start: '10:00' })]);
  const merged = mergeAiEditRows(old, [row('Mathe', { start: '11:00' }), row('Mathe'), row('Bio')]);
  expect(merged.map(({ rid }) => rid)).toEqual([
    old[1].rid,
    old[0].rid,
    expect.stringMatching(/^ki-/),
  ]);
});

test('another order or teacher is not a change, but a removed duplicate is', () => {
  const rows = [row('Mathe'), row('Bio')];
  expect(hasSameLessons(rows, [row('bio', { teacher: 'Adler' }), row('Mathe')])).toBe(true);
  expect(hasSameLessons([...rows, row('Bio')], rows)).toBe(false);
});
