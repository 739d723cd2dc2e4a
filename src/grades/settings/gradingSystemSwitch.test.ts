import { expect, test } from 'vitest';
import { buildGrade, buildSubject } from '#/testing/buildRecords.ts';
import { TEST_YEAR } from '#/testing/testStore.ts';
import { gradingSystemOptions, gradingSystemQuestion } from './gradingSystemSwitch.ts';

const subjects = [buildSubject(), buildSubject({ system: 'oberstufe' })];

test('the question uses the singular for one subject and for one grade outside the new scale', () => {
  const grades = [buildGrade({ value: 6 }), buildGrade({ value: 0, isPending: true })];
  const { title, text } = gradingSystemQuestion('austria', subjects, grades, TEST_YEAR);
  expect(title).toBe('Notensystem auf „Österreich (1–5)“ umstellen?');
  expect(text.split('\n')).toEqual([
    '1 Fach wird umgestellt – nur im Schuljahr „2026/27“. Andere Schuljahre bleiben unberührt.',
    '',
    'Achtung: 1 eingetragene Note liegt außerhalb von 1–5.',
    'Sie bleiben gespeichert und rechnen weiter mit. Stellst du zurück, ist wieder alles normal.',
  ]);
});

test('class 11 can be graded in points, and the question says what becomes of the grades', () => {
  const year = { ...TEST_YEAR, gradeLevel: 11 };
  const offers = (gradeLevel: number) =>
    gradingSystemOptions({ ...year, gradeLevel }).some(({ id }) => id === 'oberstufe');
  expect([10, 11].map(offers)).toEqual([false, true]);
  const grades = [buildGrade({ subjectId: subjects[0].id })];
  const { text } = gradingSystemQuestion('oberstufe', subjects, grades, year);
  expect(text).toContain('umgerechnet: Aus einer 2 werden 11 Punkte.');
});

test('at a vocational school the subjects graded in points change too', () => {
  const question = gradingSystemQuestion('deutschland', subjects, [buildGrade()], {
    ...TEST_YEAR,
    schoolType: 'F',
  });
  expect(question.text).toContain('2 Fächer werden umgestellt');
  expect(question.text).not.toContain('Achtung');
});
