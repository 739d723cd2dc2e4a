import { expect, test } from 'vitest';
import { leadText } from './leadText.ts';

test.each([
  [8, 0, 'Am Tag davor, 16:00'],
  [30, 0, '2 Tage davor, 18:00'],
  // The quiet hours move these to the morning.
  [24, 0, 'Am Tag davor, 7:00'],
  [1, 0, 'Am selben Tag, 7:00'],
  [24, 18 * 60, 'Am Tag davor, 18:00'],
])('%i hours before minute %i of the day: %s', (hours, dueMinute, text) => {
  expect(leadText(hours, { enabled: true, from: '22:00', to: '07:00' }, dueMinute)).toBe(text);
});

test('with quiet hours from 17:00, the reminder of an excuse can come on the day after', () => {
  const quietHours = { enabled: true, from: '17:00', to: '07:00' };
  expect(leadText(1, quietHours, 18 * 60)).toBe('Am Tag danach, 7:00');
});
