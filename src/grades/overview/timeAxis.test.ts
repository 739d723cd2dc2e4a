import { expect, test } from 'vitest';
import { monthAxis, schoolYearAxis, upperSchoolAxis } from './timeAxis.ts';

const day = (year: number, month: number, date: number) =>
  new Date(year, month - 1, date).getTime();

test('the axis of a school year labels every second month', () => {
  const axis = schoolYearAxis({ startDate: day(2025, 9, 1) });
  expect(axis.labels.map(({ text }) => text)).toEqual(['Sep', 'Nov', 'Jan', 'Mär', 'Mai', 'Jul']);
  expect(axis.xOf(day(2025, 9, 1))).toBe(4);
  // Grades after the end of the axis are placed at its end.
  expect(axis.xOf(day(2026, 8, 1))).toBe(96);
});

test('the axis of a single grade begins with it and covers thirty days', () => {
  const axis = monthAxis(day(2026, 3, 20), day(2026, 3, 20));
  expect(axis.xOf(day(2026, 3, 20))).toBe(4);
  expect(axis.xOf(day(2026, 4, 4))).toBeCloseTo(50, 0);
  // "Mär" belongs at the middle of March. That is before the axis, so it is placed at its start.
  expect(axis.labels).toMatchObject([{ at: 4, text: 'Mär' }, { text: 'Apr' }]);
});

test('the upper school has four half-years and ends with the Abitur', () => {
  const { xOf, dividers, labels } = upperSchoolAxis(day(2025, 9, 1), {
    oberstufeJahrgaenge: [11, 12],
  });
  expect(dividers).toEqual([day(2026, 1, 31), day(2026, 7, 31), day(2027, 1, 31)].map(xOf));
  expect(labels.map(({ text }) => text)).toEqual(['11/1', '11/2', '12/1', '12/2', 'Abitur']);
  expect(labels[1].at).toBeCloseTo((dividers[0] + dividers[1]) / 2);
  expect(xOf(day(2027, 7, 15))).toBe(96);
});
