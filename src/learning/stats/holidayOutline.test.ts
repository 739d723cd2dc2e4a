import { expect, test } from 'vitest';
import { dayKeyToMs } from '#/data/base/dates.ts';
import { buildStudyHeatmap } from '#/data/study/heatmap.ts';
import { buildHoliday } from '#/testing/buildRecords.ts';
import { holidayOutlinePath, holidayOutlines } from './holidayOutline.ts';

const corners = (path: string) =>
  path.split('Z', path.split('M').length - 1).map((loop) => loop.match(/(?<=Q)\S+/g)?.join(' '));

test('a cell gets four rounded corners', () => {
  expect(holidayOutlinePath(new Set([0]))).toBe(
    'M0,0.22 Q0,0 0.22,0 L0.78,0 Q1,0 1,0.22 L1,0.78 Q1,1 0.78,1 L0.22,1 Q0,1 0,0.78 Z',
  );
});

test('seven days from a Tuesday to a Monday have two outlines that touch at a corner', () => {
  expect(corners(holidayOutlinePath(new Set([1, 2, 3, 4, 5, 6, 7])))).toEqual([
    '0,1 1,1 1,7 0,7',
    '1,0 2,0 2,1 1,1',
  ]);
});

const cells = buildStudyHeatmap([], [], dayKeyToMs('2026-10-19'), dayKeyToMs('2026-11-08'));
const autumn = buildHoliday('Herbstferien', '2026-10-26', '2026-10-30');

test('the outline of a week of holidays includes both weekends', () => {
  expect(holidayOutlines(cells, [autumn]).map(corners)).toEqual([['0,5 1,5 1,0 2,0 2,7 0,7']]);
});

test('holidays listed twice have one outline, and those outside the calendar have none', () => {
  const christmas = buildHoliday('Weihnachtsferien', '2026-12-24', '2027-01-08');
  expect(holidayOutlines(cells, [autumn, autumn, christmas])).toHaveLength(1);
});
