import { describe, expect, test } from 'vitest';
import { DEFAULT_GRADING_CONFIG as config } from '#/data/model/settings.ts';
import {
  defaultAbschlussExamSubjects,
  defaultAbschlussSettings,
} from '#/data/subjects/abschlussDefaults.ts';
import { buildGrade, buildSubject } from '#/testing/buildRecords.ts';
import {
  abschlussExamGrade,
  abschlussOverallGrade,
  abschlussPassCheck,
  computeAbschluss,
} from './abschluss.ts';

const subject = (id: string, name: string) => buildSubject({ id, name, category: 'nebenfach' });
const subjects = [
  subject('german', 'Deutsch'),
  subject('english', 'Englisch'),
  subject('maths', 'Mathematik'),
  subject('physics', 'Physik'),
  subject('sport', 'Sport'),
];
const grades = Object.entries({ german: 2.4, english: 3.5, maths: 1.6, physics: 2, sport: 1 }).map(
  ([subjectId, value]) => buildGrade({ subjectId, value }),
);
const settings = defaultAbschlussSettings(subjects);

test('the elective group determines the fourth exam subject', () => {
  expect(settings).toEqual({
    gruppe: 'I',
    examSubjectIds: ['german', 'english', 'maths', 'physics'],
    written: {},
    oral: {},
  });
  const languages = [subject('spanish', 'Spanisch'), subject('french', 'Französisch')];
  expect(defaultAbschlussExamSubjects(languages, 'IIIa')).toEqual(['french']);
  expect(defaultAbschlussExamSubjects(subjects, 'V')).toEqual(['german', 'english', 'maths']);
});

test.each([
  ['I', 'physics', []],
  ['II', 'BwR', ['BwR']],
  ['IIIa', 'Französisch', ['BwR', 'Französisch']],
  ['IIIb', 'Sozialwesen', ['Sozialwesen']],
])('the subjects tell the elective group %s and its exam subject', (gruppe, fourth, names) => {
  const own = names.map((name) => subject(name, name));
  const defaults = defaultAbschlussSettings([...subjects, subject('art', 'Kunst'), ...own]);
  expect([defaults.gruppe, defaults.examSubjectIds[3]]).toEqual([gruppe, fourth]);
});

test('without exam grades, the forecast is made from the year grades', () => {
  const result = computeAbschluss(subjects, grades, settings, config);
  expect(result.faecher.map((row) => row.gesamtnote)).toEqual([2, 4, 2, 2, 1]);
  expect(result.faecher.map((row) => row.zaehlt)).toEqual([true, true, true, true, false]);
  expect(result).toMatchObject({
    schnitt: 2.5,
    demSchnitt: 2.67,
    bestanden: true,
    ausgleich: false,
    pruefungenEingetragen: 0,
    warnings: [],
  });
});

test('exam grades count as soon as they are entered, oral ones only beside a written one', () => {
  const entered = {
    ...settings,
    written: { english: 3, maths: 1 },
    oral: { english: 2, german: 1 },
  };
  const result = computeAbschluss(subjects, grades, entered, config);
  expect(result.pruefungenEingetragen).toBe(2);
  expect(result.faecher.map((row) => row.pruefungsnote)).toEqual([null, 3, 1, null, null]);
  expect(result.faecher.map((row) => row.gesamtnote)).toEqual([2, 3, 1, 2, 1]);
});

test('deleting an exam subject frees its place', () => {
  const stale = { ...settings, examSubjectIds: ['gone', 'german'], written: { gone: 2 } };
  const result = computeAbschluss(subjects, grades.slice(1), stale, config);
  expect(result.pruefungenEingetragen).toBe(0);
  expect(result.demSchnitt).toBeNull();
  expect(result.warnings).toEqual([
    'Wähle 4 Prüfungsfächer (aktuell 1).',
    'Noch ohne Noten: Deutsch.',
  ]);
});

test('the pupil’s choice of the subjects that count replaces the default', () => {
  const chosen = { ...settings, countedSubjectIds: ['sport', 'english'] };
  expect(computeAbschluss(subjects, grades, chosen, config).schnitt).toBe(2.5);
});

test.each([
  ['a good grade in Sport makes up for none', ['german', 'english', 'maths', 'physics', 'sport']],
  ['an exam subject decides even if it does not count', ['german', 'english', 'physics']],
])('a 6 in Maths fails: %s', (_rule, countedSubjectIds) => {
  const bad = grades.map((grade) => (grade.subjectId === 'maths' ? { ...grade, value: 6 } : grade));
  const entered = { ...settings, countedSubjectIds, written: { physics: 3, german: 3 } };
  expect(computeAbschluss(subjects, bad, entered, config).bestanden).toBe(false);
});

test('a mean between two grades is rounded towards the exam grade', () => {
  expect(abschlussOverallGrade(2, 3)).toBe(3);
  expect(abschlussOverallGrade(3, 2)).toBe(2);
  expect(abschlussOverallGrade(2, 5)).toBe(4);
});

test('an oral exam changes the exam grade, but gives none without a written exam', () => {
  expect(abschlussExamGrade(2, 4)).toBe(3);
  expect(abschlussExamGrade(null, 1)).toBeNull();
});

describe('the pass rule', () => {
  const missing = 'Für den Notenausgleich fehlt eine 1, zwei 2er oder vier 3er.';
  test.each<[grades: number[], outcome: 'passed' | 'compensated' | string[]]>([
    [[5, 4, 4], 'passed'],
    [[6, 2, 2, 3], 'compensated'],
    [[6, 1, 4], 'compensated'],
    [
      [6, 2, 3, 3],
      ['Note 6 in F0.', missing],
    ],
    [[5, 5, 3, 3, 3, 3], 'compensated'],
    [
      [5, 5, 3, 3, 3],
      ['Note 5 in F0, F1.', missing],
    ],
    [[6, 5, 1, 1], ['Note 6 in F0.']],
    [[5, 5, 5, 1], ['Note 5 in F0, F1, F2.']],
    [[6, 6, 1], ['Note 6 in F0, F1.']],
    [[], ['Noch keine Noten eingetragen.']],
  ])('%j gives %j', (values, outcome) => {
    const rows = values.map((gesamtnote, index) => ({
      subjectId: `f${index}`,
      subjectName: `F${index}`,
      gesamtnote,
    }));
    expect(abschlussPassCheck(rows, null, rows)).toEqual({
      bestanden: typeof outcome === 'string',
      ausgleich: outcome === 'compensated',
      probleme: typeof outcome === 'string' ? [] : outcome,
    });
  });

  test('a 6 in German always fails, even when German does not count in the average', () => {
    const rows = [
      { subjectId: 'german', subjectName: 'Deutsch', gesamtnote: 6 },
      { subjectId: 'maths', subjectName: 'Mathematik', gesamtnote: 1 },
    ];
    expect(abschlussPassCheck(rows.slice(1), 'german', rows).probleme).toEqual([
      'Note 6 in Deutsch – Notenausgleich ist ausgeschlossen.',
    ]);
  });
});
