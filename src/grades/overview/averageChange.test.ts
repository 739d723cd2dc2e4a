import { expect, test } from 'vitest';
import { DEFAULT_GRADING_CONFIG as config } from '#/data/model/settings.ts';
import { gradeScale } from '#/data/subjects/gradeScales.ts';
import { buildGrade, buildSubject } from '#/testing/buildRecords.ts';
import { describeChange, recentChange } from './averageChange.ts';

const scale = gradeScale('deutschland');

test.each<[change: number, text: string | undefined]>([
  [-0.006, '↑ 0,01'],
  [0.2, '↓ 0,20'],
  [0.004, undefined],
])('a change of %f on the scale from 1 to 6 reads %s', (change, text) => {
  expect(describeChange(change, scale)?.text).toBe(text);
});

test('the newer half of the grades is compared with the older one, subject by subject', () => {
  const [maths, art] = [buildSubject(), buildSubject()];
  const grades = [
    buildGrade({ subjectId: maths.id, value: 4 }),
    buildGrade({ subjectId: maths.id, value: 4 }),
    buildGrade({ subjectId: art.id, value: 1 }),
    buildGrade({ subjectId: maths.id, value: 3 }),
    buildGrade({ subjectId: maths.id, value: 3 }),
  ];
  // From 4 to (1 + 3) / 2.
  expect(recentChange(grades, [maths, art], config, scale)?.text).toBe('↑ 2,00');
  expect(recentChange(grades.slice(0, 3), [maths, art], config, scale)).toBeNull();
});
