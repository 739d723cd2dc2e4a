import { now } from './clock.ts';
import { isDate } from './dates.ts';

/** Readers for files that pupils may have edited: an invalid value gives a fallback. */

/** Numbers up to this one are times in seconds, larger ones in milliseconds. */
const LARGEST_SECONDS = 1e12;

/** The trimmed text; the fallback if it is empty or the value is no text. */
export function readString<Fallback = undefined>(
  value: unknown,
  fallback?: Fallback,
): string | Fallback {
  const text = typeof value === 'string' ? value.trim() : '';
  return text || (fallback as Fallback);
}

/** Also accepts a text that begins with a number, with a decimal point or comma. */
export function readNumber<Fallback = undefined>(
  value: unknown,
  fallback?: Fallback,
): number | Fallback {
  const number = typeof value === 'string' ? Number.parseFloat(value.replace(',', '.')) : value;
  return Number.isFinite(number) ? (number as number) : (fallback as Fallback);
}

/** Accepts seconds, milliseconds and date texts; any other value gives the current time. */
export function readTimestamp(value: unknown): number {
  const time = typeof value === 'string' ? Date.parse(value) : value;
  if (typeof time !== 'number') return now();
  const isReady = typeof value === 'string' || time > LARGEST_SECONDS;
  const ms = isReady ? time : time * 1000;
  return isDate(ms) ? ms : now();
}

/** The time at the beginning of a text, as HH:MM; the fallback if there is none. */
export function readClockTime(value: unknown, fallback: string): string {
  const [, hours, minutes] = /^\s*([01]?\d|2[0-3]):([0-5]\d)/.exec(readString(value, '')) ?? [];
  return hours ? `${hours.padStart(2, '0')}:${minutes}` : fallback;
}
