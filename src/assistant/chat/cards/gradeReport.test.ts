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

test.each<[rule: string, subject: Partial<Subject>, weights: [large: number, other: number]]>([
  ['large grades together count twice', { category: 'hauptfach' }, [67, 33]],
  ['all grades count alike', { category: 'nebenfach' }, [33, 67]],
  ['in the upper school, both averages count the same', { system: 'oberstufe' }, [50, 50]],
])('buildSubjectGradeReport: %s', (_rule, subject, weights) => {
  const { parts, groups } = reportOf(subject, ['muendlich', 'schulaufgabe', 'referat']);
  expect(parts).toEqual([
    { label: 'Große Noten', value: 2, weight: `${weights[0]}\u00a0%` },
    { label: 'Weitere Noten', value: 2, weight: `${weights[1]}\u00a0%` },
  ]);
  expect(groups).toEqual([
    { label: 'Große Noten', gradeIds: ['schulaufgabe'] },
    { label: 'Weitere Noten', gradeIds: ['muendlich', 'referat'] },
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
