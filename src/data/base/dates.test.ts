import { afterEach, beforeEach, expect, test } from 'vitest';
import { setClock } from './clock.ts';
import {
  addDays,
  dayKeyToMs,
  dayOffsetFromToday,
  daysFromToday,
  formatClock,
  formatDate,
  formatDayMonthShort,
  formatDurationMs,
  formatMinutesCompact,
  isoLocal,
  isSameDay,
  minuteOfDay,
  relativeDayOrDate,
  relativeDayText,
  startOfWeek,
  timeToMinutes,
  todayPlusDays,
} from './dates.ts';

// A Saturday evening; the clocks go forward in the night that follows.
beforeEach(() => setClock(new Date(2026, 2, 28, 21, 30).getTime()));
afterEach(() => setClock(null));

test.each([
  ['a Sunday belongs to the week before', new Date(2026, 2, 29, 12), 1, '2026-03-23'],
  ['a Monday starts its own week', new Date(2026, 2, 30, 12), 1, '2026-03-30'],
  ['the week may start on Saturday', new Date(2026, 2, 27), 6, '2026-03-21'],
])('startOfWeek: %s', (_rule, date, weekStart, day) => {
  const start = startOfWeek(date, weekStart);
  expect(isoLocal(start)).toBe(day);
  expect(start.getTime()).toBe(dayKeyToMs(day));
});

test('days are added and counted correctly across a day of 23 hours', () => {
  const tomorrow = addDays(new Date(2026, 2, 28, 21, 30), 1);
  expect([tomorrow.getDate(), tomorrow.getHours(), tomorrow.getMinutes()]).toEqual([29, 21, 30]);
  expect(dayOffsetFromToday(new Date(2026, 2, 30))).toBe(2);
  expect(isoLocal(todayPlusDays(2))).toBe('2026-03-30');
  expect(daysFromToday('2026-04-04')).toBe(7);
  expect(daysFromToday('')).toBeNull();
  expect(isSameDay(new Date(2026, 2, 29, 1), new Date(2026, 2, 29, 23).getTime())).toBe(true);
});

test.each([
  [0, 'Heute', 'heute'],
  [1, 'Morgen', 'morgen'],
  [-1, 'Gestern', 'gestern'],
  [6, 'In 6 Tagen', 'in 6 Tagen'],
  [-3, 'Vor 3 Tagen', 'vor 3 Tagen'],
  [7, '04.04.2026', 'in 7 Tagen'],
  [-7, '21.03.2026', 'vor 7 Tagen'],
])('the German text for the day %s days from today', (offset, capital, lower) => {
  expect(relativeDayOrDate(todayPlusDays(offset))).toBe(capital);
  expect(relativeDayText(offset)).toBe(lower);
});

test('dates are written in the German format', () => {
  const date = new Date(2025, 2, 5);
  expect(formatDate(date)).toBe('05.03.2025');
  expect(formatDate(date, { weekday: 'long' })).toBe('Mittwoch');
  expect([formatDate(Number.NaN), relativeDayOrDate(8.7e15)]).toEqual(['–', '–']);
  expect(formatDayMonthShort(date)).toBe('05. März');
  expect(relativeDayText(null)).toBe('');
});

test.each([
  ['08:45', 525],
  ['8', 480],
  ['', 0],
  ['ab:30', 30],
])('timeToMinutes of "%s"', (time, minutes) => {
  expect(timeToMinutes(time)).toBe(minutes);
});

test('minuteOfDay includes the seconds', () => {
  expect(minuteOfDay(new Date(2026, 0, 1, 8, 45, 30))).toBe(525.5);
});

test.each([
  [-1, '00:00'],
  [1_500_000, '25:00'],
  [3_725_000, '1:02:05'],
])('formatClock of %s ms', (durationMs, text) => {
  expect(formatClock(durationMs)).toBe(text);
});

test.each([
  [29_000, '0 min'],
  [30_000, '1 min'],
  [3_600_000, '1 h'],
  [3_900_000, '1 h 5 min'],
])('formatDurationMs of %s ms', (durationMs, text) => {
  expect(formatDurationMs(durationMs)).toBe(text);
});

test.each([
  [0.2, '1min'],
  [-3, '0min'],
  [60, '1h'],
  [61.2, '1h 2min'],
])('formatMinutesCompact of %s', (minutes, text) => {
  expect(formatMinutesCompact(minutes)).toBe(text);
});
