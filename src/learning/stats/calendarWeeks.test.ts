import { expect, test } from 'vitest';
import { dayStartPlus } from '#/data/base/dates.ts';
import { buildStudyHeatmap } from '#/data/study/heatmap.ts';
import { cardCells, weekColumns } from './calendarWeeks.ts';

const MONDAY = new Date(2026, 8, 14).getTime();
const weeksOf = (count: number) =>
  buildStudyHeatmap([], [], MONDAY, dayStartPlus(MONDAY, 7 * count - 1));

test.each<
  [rule: string, weeks: number, isWide: boolean, currentWeek: number, first: number, shown: number]
>([
  ['narrow, early in the year: the first 20 weeks', 40, false, 12, 0, 20],
  ['narrow, later: 20 weeks, beginning ten weeks ago', 40, false, 16, 6, 20],
  ['narrow, near the end: the last 20 weeks', 40, false, 35, 20, 20],
  ['wide, up to 56 weeks: all', 56, true, 50, 0, 56],
  ['wide, week 48 is in the first and the last 52 weeks: the first', 100, true, 48, 0, 52],
  ['wide, week 49 is in the first and the last 52 weeks: the last', 100, true, 49, 48, 52],
  ['wide, today only in the first 52 weeks: these', 104, true, 51, 0, 52],
  ['wide, today only in the last 52 weeks: these', 104, true, 52, 52, 52],
  ['wide, today between the two: 52 weeks from today', 105, true, 52, 52, 52],
])('weeks on the card: %s', (_rule, weeks, isWide, current, first, shown) => {
  const cells = cardCells(weeksOf(weeks), isWide, dayStartPlus(MONDAY, 7 * current));
  expect([cells[0].dayStart, cells.length]).toEqual([dayStartPlus(MONDAY, 7 * first), 7 * shown]);
});

test('the first month is named over the first week, the others over the week in which they begin', () => {
  const labels = weekColumns(weeksOf(17)).flatMap(({ label }, week) =>
    label ? `${week} ${label}` : [],
  );
  expect(labels).toEqual(['0 Sep', '2 Okt', '6 Nov', '11 Dez', "15 Jan '27"]);
});
