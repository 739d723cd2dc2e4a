import { expect, test } from 'vitest';
import { DEFAULT_GRADING_CONFIG as config } from '#/data/model/settings.ts';
import { buildGrade, buildSubject } from '#/testing/buildRecords.ts';
import { TEST_YEAR } from '#/testing/testStore.ts';
import { gradedSpan } from './gradedSpan.ts';
import { type ChartSpan, trendChartModel } from './trendChart.ts';

const upperYear = { ...TEST_YEAR, oberstufe: true };
const [maths, art] = [buildSubject({ system: 'oberstufe' }), buildSubject({ system: 'oberstufe' })];
const grades = [
  buildGrade({ subjectId: maths.id, value: 8, date: new Date(2026, 9, 1).getTime() }),
  buildGrade({ subjectId: art.id, value: 12, date: new Date(2026, 10, 1).getTime() }),
  buildGrade({ subjectId: maths.id, value: 10, date: new Date(2026, 11, 1).getTime() }),
];

function chart(span: ChartSpan, shown = grades) {
  return trendChartModel({
    span,
    schoolYear: upperYear,
    shownFrom: 0,
    graded: gradedSpan(shown, [maths, art], config),
    selectedSubject: maths,
    config,
    system: 'oberstufe',
    neededAveragePoints: 12.5,
  });
}

test('the lines show the average after each day with grades', () => {
  const model = chart('all');
  expect(model?.chartOverall.history.map(({ value }) => value)).toEqual([8, 10, 10.5]);
  expect(model?.chartSelectedSubject?.history.map(({ value }) => value)).toEqual([8, 9]);
  expect(chart('all', [])).toBeNull();
});

test('the line begins after the first days, on which the average is not yet steady', () => {
  const onDays = (count: number) =>
    Array.from({ length: count }, (_, day) =>
      buildGrade({ subjectId: art.id, value: day === 0 ? 1 : 12, date: day * 86_400_000 }),
    );
  expect(chart('term', onDays(6))?.ticks[0].text).toBe('0 P');
  expect(chart('term', onDays(7))?.ticks[0].text).toBe('9 P');
});

test('the points of a subject are converted to the grading system of the school year', () => {
  const german = buildSubject();
  const results = [buildGrade({ subjectId: maths.id, value: 11 })];
  const model = trendChartModel({
    span: 'term',
    schoolYear: TEST_YEAR,
    shownFrom: 0,
    graded: gradedSpan(results, [german, maths], config),
    selectedSubject: maths,
    config,
    system: 'deutschland',
    neededAveragePoints: null,
  });
  expect(model?.chartSelectedSubject?.history).toEqual(model?.chartOverall.history);
  expect(model?.chartOverall.history).toMatchObject([{ value: 2 }]);
});

test('the chart of the whole upper school has a line from today’s average to the target', () => {
  const model = chart('all');
  // The target is 12.5 points, on a scale from 14 at the top to 8 at the bottom. The chart is 100
  // high: 8 are free above the scale, 84 are the scale, and 8 are free below it.
  expect(model?.ticks.map(({ text }) => text)).toEqual(['8 P', '10 P', '12 P', '14 P']);
  expect(model?.yTarget).toBeCloseTo(8 + (1.5 / 6) * 84);
  expect(model?.trajectoryLine).toEqual([
    model?.chartOverall.points[2],
    { x: 96, y: model?.yTarget },
  ]);
  expect(chart('term')).toMatchObject({ trajectoryLine: null, termDividers: [] });
});
