import { expect, test } from 'vitest';
import type { Grade } from '#/data/model/records.ts';
import { buildGrade, buildSubject } from '#/testing/buildRecords.ts';
import { byDate } from '../rules/trends.ts';
import { examsTimeline } from './examsTimeline.ts';

const day = (month: number, date: number, hour = 0) =>
  new Date(2026, month - 1, date, hour).getTime();

test('tests and valid results of the given subjects are listed by month, each with its state', () => {
  const maths = buildSubject();
  const on = (date: number, fields: Partial<Grade> = {}) =>
    buildGrade({ subjectId: maths.id, date, ...fields });
  const grades = [
    on(day(4, 2), { isPending: true }),
    on(day(3, 30, 18), { isPending: true }),
    on(day(3, 1)),
    on(day(3, 29), { isPending: true }),
    on(day(3, 30), { value: Number.NaN }),
    buildGrade({ subjectId: 'of another year', date: day(1, 1) }),
  ];

  const months = examsTimeline(byDate(grades), [maths], day(3, 30));
  const shown = months.map(({ label, items }) => [
    label,
    // 29 March has only 23 hours, because the clocks change, but counts as a whole day.
    ...items.map((item) => (item.state === 'recent' ? item.state : `${item.state} ${item.days}`)),
  ]);
  expect(shown).toEqual([
    ['MÄR 2026', 'recent', 'awaiting -1', 'upcoming 0'],
    ['APR 2026', 'upcoming 3'],
  ]);
});
