import { expect, test } from 'vitest';
import { defaultAbschlussSettings } from '#/data/subjects/abschlussDefaults.ts';
import { buildSubject } from '#/testing/buildRecords.ts';
import {
  chooseGroup,
  enterExamGrade,
  toggleAbschlussSubject,
  toggleCountedSubject,
} from './abschlussChanges.ts';

const subjects = ['Deutsch', 'Englisch', 'Mathematik', 'Physik', 'Französisch', 'Sport'].map(
  (name) => buildSubject({ id: name, name }),
);
const settings = defaultAbschlussSettings(subjects, 'I');

test('subjects can be added to and removed from the exam, which has room for four', () => {
  expect(toggleAbschlussSubject('Sport')(settings, subjects)).toEqual({});
  const without = { ...settings, ...toggleAbschlussSubject('Physik')(settings, subjects) };
  expect(without.examSubjectIds).toEqual(['Deutsch', 'Englisch', 'Mathematik']);
  expect(toggleAbschlussSubject('Sport')(without, subjects)).toEqual({
    examSubjectIds: ['Deutsch', 'Englisch', 'Mathematik', 'Sport'],
  });
});

test('a deleted subject frees its place in the exam', () => {
  const remaining = subjects.filter(({ id }) => id !== 'Physik');
  expect(toggleAbschlussSubject('Sport')(settings, remaining)).toEqual({
    examSubjectIds: ['Deutsch', 'Englisch', 'Mathematik', 'Sport'],
  });
});

test('another elective group selects its exam subject and keeps the entered grades', () => {
  expect(chooseGroup('IIIa')(settings, subjects)).toEqual({
    gruppe: 'IIIa',
    examSubjectIds: ['Deutsch', 'Englisch', 'Mathematik', 'Französisch'],
  });
});

test('an exam grade can be entered and removed', () => {
  const written = { Deutsch: 2, Englisch: 3 };
  expect(enterExamGrade('written', 'Deutsch', 4)({ ...settings, written }, subjects)).toEqual({
    written: { Deutsch: 4, Englisch: 3 },
  });
  expect(enterExamGrade('written', 'Deutsch', null)({ ...settings, written }, subjects)).toEqual({
    written: { Englisch: 3 },
  });
});

test('the first tap on a subject stores the whole list of subjects that count', () => {
  const frozen = { ...settings, ...toggleCountedSubject('Englisch')(settings, subjects) };
  expect(frozen.countedSubjectIds).toEqual(['Deutsch', 'Mathematik', 'Physik', 'Französisch']);
  expect(toggleCountedSubject('Sport')(frozen, subjects).countedSubjectIds).toContain('Sport');
});
