import { expect, test } from 'vitest';
import type { Subject } from '#/data/model/records.ts';
import { DEFAULT_GRADING_CONFIG as config } from '#/data/model/settings.ts';
import { buildGrade, buildSubject } from '#/testing/buildRecords.ts';
import { sortSubjectRows, subjectGradeRows } from './subjectRows.ts';

function rowOf(fields: Partial<Subject>, values: number[]) {
  const subject = buildSubject({ category: 'nebenfach', ...fields });
  const results = values.map((value) => buildGrade({ subjectId: subject.id, value }));
  return subjectGradeRows([subject], results, config)[0];
}

test.each<[rule: string, fields: Partial<Subject>, values: number[], places: object]>([
  ['1 is the best of 6 grades', {}, [1], { pct: 1, targetPct: null, gapPct: 0 }],
  ['behind the target', { targetAverage: 2 }, [3], { pct: 0.6, targetPct: 0.8 }],
  ['ahead of the target', { targetAverage: 3 }, [1], { pct: 1, targetPct: 0.6, gapPct: 0 }],
  ['15 points are the best', { system: 'oberstufe', targetAverage: 15 }, [12], { pct: 0.8 }],
  ['no grade yet', { targetAverage: 1 }, [], { avg: null, pct: 0, targetPct: 1, gapPct: 0 }],
])('average and target on the scale of the subject: %s', (_rule, fields, values, places) => {
  expect(rowOf(fields, values)).toMatchObject(places);
});

test('a row shows the three newest grades, how the last one changed the average, and the gap to the target', () => {
  const row = rowOf({}, [5, 4, 3, 1]);
  expect(row.last.map(({ value }) => value)).toEqual([4, 3, 1]);
  expect(row.trend).toBe('up');
  expect(rowOf({ targetAverage: 2 }, [3]).gapPct).toBeCloseTo(0.2);
});

test('sorted by average, subjects without grades come last; unsorted, all stay in their own order', () => {
  const rows = [
    rowOf({ name: 'none' }, []),
    rowOf({ name: 'worst' }, [6]),
    rowOf({ name: 'first of two' }, [2]),
    rowOf({ name: 'second of two' }, [2]),
    rowOf({ name: 'points', system: 'oberstufe' }, [15]),
  ];
  const names = sortSubjectRows(rows, 'schnitt').map(({ subject }) => subject.name);
  expect(names).toEqual(['points', 'first of two', 'second of two', 'worst', 'none']);
  expect(sortSubjectRows(rows, 'eigene')).toEqual(rows);
});
