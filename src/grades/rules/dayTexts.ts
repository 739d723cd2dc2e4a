import {
  DAY_MS,
  dayOffsetFromToday,
  dayStartMs,
  relativeDayText,
  WEEKDAY_SHORT,
} from '#/data/base/dates.ts';
import { countOf, withCapital } from '#/data/base/german.ts';
import { MONTH_LABELS_SHORT } from '../charts/chartStyle.ts';

/** Whole calendar days, negative when the second date is the earlier one. */
export function daysBetweenDates(from: Date | number, to: Date | number): number {
  // Rounded, because the days on which the clocks change have 23 or 25 hours.
  return Math.round((dayStartMs(to) - dayStartMs(from)) / DAY_MS);
}

export function daysUntilText(days: number): string {
  return relativeDayText(Math.max(0, days));
}

export function daysSinceText(days: number): string {
  if (days <= 0) return 'heute';
  return `seit ${countOf(days, 'Tag', 'Tagen')}`;
}

/** For a text that stands alone, so a single word gets a capital: "Morgen", but "in 3 Tagen". */
export function daysAheadLabel(date: Date | number): string {
  const text = relativeDayText(dayOffsetFromToday(date));
  return text.includes(' ') ? text : withCapital(text);
}

/** Such as "Do, 8. Jan", where the German locale would write "Do., 8. Jan." */
export function shortDayText(date: Date | number): string {
  return `${WEEKDAY_SHORT[new Date(date).getDay()]}, ${dayAndMonthText(date)}`;
}

export function dayAndMonthText(date: Date | number): string {
  const day = new Date(date);
  return `${day.getDate()}. ${MONTH_LABELS_SHORT[day.getMonth()]}`;
}
