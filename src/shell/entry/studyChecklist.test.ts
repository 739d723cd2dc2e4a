import { afterAll, beforeAll, expect, test } from 'vitest';
import { setClock } from '#/data/base/clock.ts';
import { buildChecklistItem, nextStudyStatus, studyDeadlineTone } from './studyChecklist.ts';

// A day before the clocks go back, so that one of the days ahead has 25 hours.
beforeAll(() => setClock(new Date(2026, 9, 24, 22).getTime()));
afterAll(() => setClock(null));

test.each([
  [-2, 'vor 2 Tagen', 'past'],
  [-1, 'vor 1 Tag', 'past'],
  [0, 'heute', 'bad'],
  [1, 'morgen', 'bad'],
  [3, 'in 3 Tagen', 'bad'],
  [4, 'in 4 Tagen', 'warn'],
  [7, 'in 7 Tagen', 'warn'],
  [8, 'in 8 Tagen', 'good'],
])('a target day %i days away reads "%s"', (days, text, tone) => {
  expect(studyDeadlineTone(new Date(2026, 9, 24 + days).getTime())).toEqual({ text, tone });
});

test('a topic starts red and turns yellow, green and red again', () => {
  const { id, status } = buildChecklistItem('Vokabeln');
  expect(id).toMatch(/^sc-[0-9a-z]{15}$/);
  expect(status).toBe('red');
  expect([nextStudyStatus('red'), nextStudyStatus('yellow'), nextStudyStatus('green')]).toEqual([
    'yellow',
    'green',
    'red',
  ]);
});
