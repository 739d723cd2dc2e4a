import { expect, test } from 'vitest';
import { buildSubject } from '#/testing/buildRecords.ts';
import { draftsFromTextLines, normalizeUnderstoodTasks } from './deviceDrafts.ts';
import { dueDateFromText, splitLessonDuePhrase } from './dueFromText.ts';
import { type HomeworkDraft, homeworkTask } from './homeworkDraft.ts';
import { isHomeworkLike } from './homeworkWords.ts';

/** The clocks change two days later. */
const FRIDAY = new Date(2026, 2, 27, 23, 30);

test.each<[text: string, day: string | undefined]>([
  ['bis 27.3.', '2026-03-27'],
  ['12.3.', '2027-03-12'],
  ['12.3.25', '2025-03-12'],
  ['morgen oder 2.4.', '2026-04-02'],
  ['31.2. bis morgen', '2026-03-28'],
  ['Nr. 112.3', undefined],
  ['bis Übermorgen', '2026-03-29'],
  ['morgens', undefined],
  ['nächste Woche', '2026-03-30'],
  ['Ende naechsten Woche', '2026-04-03'],
  ['Ende übernächste Woche', '2026-04-10'],
  ['bis Mo.', '2026-03-30'],
  ['bis 2. April', '2026-04-02'],
  ['Lektüre im Mai', undefined],
  ['bis zum Freitag', '2026-04-03'],
  ['Freitag', undefined],
])('dueDateFromText: %s', (text, day) => {
  expect(dueDateFromText(text, FRIDAY)).toBe(day);
});

test.each<[line: string, title: string, dueKind?: string]>([
  ['S. 24 Nr. 3 bis zur nächsten Stunde', 'S. 24 Nr. 3', 'nextLesson'],
  ['Gedicht lernen – Übernächste Stunde!', 'Gedicht lernen', 'followingLesson'],
  ['nächste Stunde', 'nächste Stunde'],
  ['Zirkel nächste Stunde mitbringen', 'Zirkel nächste Stunde mitbringen'],
])('splitLessonDuePhrase: %s', (line, title, dueKind) => {
  expect(splitLessonDuePhrase(line)).toEqual({ title, dueKind });
});

test('isHomeworkLike accepts everything but what was written only to try the pen', () => {
  const homework = ['Aufsatz', 'Zirkel', 'Übungen', 'WB', '24', 'Test verbessern']
    .map((title): HomeworkDraft => ({ title }))
    .concat({ title: 'Test', subjectName: 'Bio' }, { title: 'Test', dueDate: '2026-04-02' });
  const trials = ['Hallo Test', 'abc!', '?!', ''].map((title) => ({ title }));
  expect([...homework, ...trials].filter(isHomeworkLike)).toEqual(homework);
});

test('equal lines become one draft, whose subject is the longest name found in the line; a line with a single letter is ignored', () => {
  const texts = [' Biologie  S. 5 morgen', 'biologie s. 5 morgen', 'x', 'Bild malen'];
  const lines = texts.map((text) => ({ text }));
  expect(draftsFromTextLines(lines, ['Bi', 'Bio', 'Biologie'], FRIDAY)).toEqual([
    { title: 'Biologie S. 5 morgen', subjectName: 'Biologie', dueDate: '2026-03-28' },
    { title: 'Bild malen' },
  ]);
});

test('an unknown subject, an unknown `dueKind` and an impossible day from the language model are dropped; "nächste Stunde" in the title sets the `dueKind`', () => {
  const tasks = [
    { title: 'Lesen, nächste Stunde', subjectName: ' bio', dueDate: '2026-02-31', dueKind: 'soon' },
    { title: 'Malen', subjectName: 'Kunst', dueDate: '2026-04-01', dueKind: 'followingLesson' },
  ];
  expect(normalizeUnderstoodTasks(tasks, ['Bio'])).toEqual([
    { title: 'Lesen', subjectName: 'Bio', dueKind: 'nextLesson' },
    { title: 'Malen', dueDate: '2026-04-01', dueKind: 'followingLesson' },
  ]);
});

test('equal tasks become one draft, unless their subjects differ', () => {
  const tasks = ['Mathe', 'Deutsch', 'Mathe'].map((subjectName) => ({
    title: 'Üben',
    subjectName,
  }));
  expect(normalizeUnderstoodTasks(tasks, ['Mathe', 'Deutsch'])).toMatchObject([
    { subjectName: 'Mathe' },
    { subjectName: 'Deutsch' },
  ]);
});

test('homework of a custom subject is not shared', () => {
  const subjects = [buildSubject({ isCustom: true }), buildSubject()];
  const rows = subjects.map(({ id }) => ({ id, title: 'S. 42', subjectId: id, dueDate: '' }));
  expect(rows.map((row) => homeworkTask(row, subjects).shared)).toEqual([false, true]);
});
