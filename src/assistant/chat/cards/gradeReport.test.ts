import { expect, test } from 'vitest';
import type { Subject } from '#/data/model/records.ts';
import { DEFAULT_GRADING_CONFIG } from '#/data/model/settings.ts';
import { buildGrade, buildSubject } from '#/testing/buildRecords.ts';
import { buildSubjectGradeReport } from './gradeReport.ts';

function reportOf(fields: Partial<Subject>, kinds: string[], listedCount = kinds.length) {
  const subject = buildSubject(fields);
  const grades = kinds.map((kind, index) =>
    buildGrade({ id: kind, subjectId: subject.id, kind, value: index + 1 }),
  );
  const average = { subject, value: 2, count: grades.length };
  return buildSubjectGradeReport(
    average,
    grades.slice(0, listedCount),
    grades,
    DEFAULT_GRADING_CONFIG,
  );
}

test.each<[rule: string, subject: Partial<Subject>, other: string, weights: unknown[]]>([
  ['a main subject has weights', { category: 'hauptfach' }, 'Mündlich', ['2×', '1×']],
  ['a minor subject has none', { category: 'nebenfach' }, 'Sonstige', [undefined, undefined]],
  [
    'in the upper school, the written and the oral average weigh the same',
    { category: 'hauptfach', system: 'oberstufe' },
    'Mündlich',
    ['1×', '1×'],
  ],
])('buildSubjectGradeReport: %s', (_rule, subject, other, weights) => {
  const { parts, groups } = reportOf(subject, ['muendlich', 'schulaufgabe']);
  expect(parts).toEqual([
    { label: 'Schriftlich', value: 2, weight: weights[0] },
    { label: other, value: 1, weight: weights[1] },
  ]);
  expect(groups).toEqual([
    { label: 'Schriftlich', gradeIds: ['schulaufgabe'] },
    { label: other, gradeIds: ['muendlich'] },
  ]);
});

test('a subject with only oral grades has no separate averages', () => {
  expect(reportOf({}, ['muendlich']).parts).toEqual([]);
});

test('the written and the oral average include grades that the answer does not list', () => {
  const { parts, groups } = reportOf({}, ['muendlich', 'schulaufgabe'], 1);
  expect(parts).toHaveLength(2);
  expect(groups).toEqual([{ label: '', gradeIds: ['muendlich'] }]);
});
