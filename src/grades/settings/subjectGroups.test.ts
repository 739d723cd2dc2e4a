import { expect, test } from 'vitest';
import type { Subject } from '#/data/model/records.ts';
import { buildSubject } from '#/testing/buildRecords.ts';
import { groupSubjects, subjectsByCategory } from './subjectGroups.ts';

const LANGUAGES = { id: 'fachkategorie-1', label: 'Sprachen' };
const subject = (name: string, category: string, fields?: Partial<Subject>) =>
  buildSubject({ name, category, ...fields });

const subjects = [
  subject('Latein', LANGUAGES.id, { leistungsfach: true }),
  subject('Mathematik', 'hauptfach'),
  subject('Chor', 'profilfach'),
  subject('Physik', 'w-seminar', { leistungsfach: true }),
];

const namesByTitle = (groups: { title: string; items: Subject[] }[]) =>
  Object.fromEntries(groups.map(({ title, items }) => [title, items.map(({ name }) => name)]));

test('in the upper school, every advanced course is among the Leistungskurse, whatever its category', () => {
  expect(namesByTitle(groupSubjects(subjects, 'level', [LANGUAGES], true))).toEqual({
    Leistungskurse: ['Latein', 'Physik'],
    Grundkurse: ['Mathematik'],
    Profilfächer: ['Chor'],
    Seminare: [],
  });
});

test('outside the upper school, every subject that is not a main subject is a minor one', () => {
  expect(namesByTitle(groupSubjects(subjects, 'level', [LANGUAGES], false))).toEqual({
    Hauptfächer: ['Mathematik'],
    Nebenfächer: ['Latein', 'Chor', 'Physik'],
  });
});

test('the pupil’s own groups are followed by the subjects that belong to none of them', () => {
  expect(namesByTitle(groupSubjects(subjects, 'custom', [LANGUAGES], false))).toEqual({
    Sprachen: ['Latein'],
    'Ohne eigene Gruppe': ['Mathematik', 'Chor', 'Physik'],
  });
  expect(namesByTitle(groupSubjects(subjects.slice(0, 1), 'custom', [LANGUAGES], false))).toEqual({
    Sprachen: ['Latein'],
  });
  const withoutGroups = groupSubjects(subjects, 'custom', [], false);
  expect(withoutGroups.map(({ title }) => title)).toEqual(['Alle Fächer (noch keine Gruppen)']);
});

test('subjects of a deleted category are listed among the minor subjects', () => {
  const deletedCategory = 'fachkategorie-2';
  const minor = [subject('Kunst', deletedCategory), subject('Ethik', 'nebenfach')];
  const groups = subjectsByCategory(minor, [LANGUAGES]);
  expect(groups).toMatchObject([
    { label: 'Nebenfach', subjects: [{ name: 'Kunst' }, { name: 'Ethik' }] },
  ]);
});

test('built-in categories come first, then the pupil’s own, then unknown ones with their id', () => {
  const groups = subjectsByCategory([subject('Musik', 'unknown'), ...subjects], [LANGUAGES]);
  expect(groups.map(({ label }) => label)).toEqual([
    'Hauptfach',
    'Profilfach',
    'Seminar',
    'Sprachen',
    'unknown',
  ]);
});
