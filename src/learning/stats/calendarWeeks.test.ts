import { expect, test } from 'vitest';
import { dayStartPlus } from '#/data/base/dates.ts';
import { buildStudyHeatmap } from '#/data/study/heatmap.ts';
import { cardCells, weekColumns } from './calendarWeeks.ts';

const MONDAY = new Date(2026, 8, 14).getTime();
const weeksOf = (count: number) =>
  buildStudyHeatmap([], [], MONDAY, dayStartPlus(MONDAY, 7 * count - 1));

test.each<[weeks: number, isWide: boolean, currentWeek: number, first: number, shown: number]>([
  [40, false, 12, 0, 20],
  [40, false, 16, 6, 20],
  [40, false, 35, 20, 20],
  [56, true, 50, 0, 56],
  [100, true, 48, 0, 52],
  [100, true, 49, 48, 52],
  [104, true, 51, 0, 52],
  [104, true, 52, 52, 52],
  [105, true, 52, 52, 52],
])(
  'with %i weeks (wide card: %s) and today in week %i, the card begins with week %i and shows %i weeks',
  (weeks, isWide, current, first, shown) => {
    const cells = cardCells(weeksOf(weeks), isWide, dayStartPlus(MONDAY, 7 * current));
    expect([cells[0].dayStart, cells.length]).toEqual([dayStartPlus(MONDAY, 7 * first), 7 * shown]);
  },
);

test('the first month is named over the first week, the others over the week in which they begin', () => {
  const labels = weekColumns(weeksOf(17)).flatMap(({ label }, week) =>
    label ? `${week} ${label}` : [],
  );
  expect(labels).toEqual(['0 Sep', '2 Okt', '6 Nov', '11 Dez', "15 Jan '27"]);
});
