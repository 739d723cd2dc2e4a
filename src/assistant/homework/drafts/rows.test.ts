import { expect, test } from 'vitest';
import { buildLesson, buildSubject } from '#/testing/buildRecords.ts';
import { scribbleDue, scribbleRows } from '../handwriting/scribbleRows.ts';
import { changedRow, photoRows } from '../photo/photoRows.ts';
import { homeworkTask } from './homeworkDraft.ts';

const maths = buildSubject({ name: 'Mathe' });
const art = buildSubject({ name: 'Kunst' });
const subjects = [maths, art];
const lessons = [1, 4].map((weekday) => buildLesson({ subjectId: maths.id, weekday }));
/** A Monday. Its maths lesson does not count as the next one. */
const context = { subjects, lessons, now: new Date(2026, 4, 4, 7) };

test('photographed homework that names no known subject gets the default subject; an invalid date is left out', () => {
  const rows = photoRows(
    [
      { title: 'a', subjectName: 'MATHE', dueKind: 'followingLesson' },
      { title: 'b', subjectName: 'Latein', dueDate: 'Freitag' },
      { title: 'c', subjectName: 'Mathe', dueDate: '2026-06-01', dueKind: 'nextLesson' },
    ],
    context,
    art.id,
  );
  expect(rows.map(({ subjectId, dueDate }) => [subjectId, dueDate])).toEqual([
    [maths.id, '2026-05-11'],
    [art.id, ''],
    [maths.id, '2026-06-01'],
  ]);
});

test('a day that is tied to a lesson follows the subject until a date is picked', () => {
  let [row] = photoRows([{ title: 'a', dueKind: 'nextLesson' }], context);
  const days = [
    { subjectId: maths.id },
    { subjectId: art.id },
    { dueDate: '2026-06-01' },
    { subjectId: maths.id },
  ].map((change) => {
    row = changedRow(row, change, context);
    return row.dueDate;
  });
  expect(days).toEqual(['2026-05-07', '', '2026-06-01', '2026-06-01']);
});

test('handwritten homework is due on the written day, else in the next lesson, else tomorrow', () => {
  const drafts = [
    { title: 'S. 1', dueDate: '2026-05-08' },
    { title: 'S. 2', subjectName: 'Mathe', dueDate: '2026-02-31' },
    { title: 'S. 3', subjectName: 'Latein' },
  ];
  const rows = scribbleRows(drafts, subjects, null, context.now);
  expect(rows.map((row) => scribbleDue(row, context))).toEqual([
    { day: '2026-05-08', label: 'Fr, 8.5.' },
    { day: '2026-05-07', label: 'Nächste Stunde · Do, 7.5.' },
    { day: '2026-05-05', label: 'Morgen · Di, 5.5.' },
  ]);
});

test('during art, only handwritten schoolwork gets the subject art, and it is not shared until the pupil has picked a subject', () => {
  const drafts = [
    { title: 'S. 12 Nr. 3', subjectName: 'Mathe' },
    { title: 'Skizze' },
    { title: 'Pille abholen' },
  ];
  const rows = scribbleRows(drafts, subjects, art, context.now);
  const shared = rows.map((row) => homeworkTask(row, subjects).shared);
  expect(rows.map(({ subjectId }) => subjectId)).toEqual([maths.id, art.id, '']);
  expect(shared).toEqual([true, false, false]);
  expect(homeworkTask({ ...rows[1], isPreselected: false }, subjects).shared).toBe(true);
  const call = { ...rows[0], title: 'ich kann nicht mehr', shared: true };
  expect(homeworkTask(call, subjects).shared).toBe(false);
});
