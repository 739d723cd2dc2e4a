import { now } from '#/data/base/clock.ts';
import { type Fields, isRecord } from '#/data/base/isRecord.ts';

/** Values from a file that anybody may have written: each reader returns something usable. */

/** Whether a value is what a field may hold. */
export type Check = (value: unknown) => boolean;

/** Earlier numbers are seconds. */
const FIRST_MILLISECONDS = 1e12;

export function isText(value: unknown): value is string {
  return typeof value === 'string';
}

export function isNumber(value: unknown): value is number {
  return Number.isFinite(value);
}

export function isFlag(value: unknown): value is boolean {
  return typeof value === 'boolean';
}

export function isOneOf(...choices: unknown[]): Check {
  return (value) => choices.includes(value);
}

export function isListOf(check: Check): Check {
  return (value) => Array.isArray(value) && value.every(check);
}

export function isRecordOf(check: Check): Check {
  return (value) => isRecord(value) && Object.values(value).every(check);
}

/** The fields whose values pass their check; `checks` has one for each field of the record. */
export function checkedFields<T extends object>(
  value: Fields,
  checks: { [Name in keyof T]-?: Check },
): Partial<T> {
  const fields = Object.entries<Check>(checks).filter(([name, check]) => check(value[name]));
  return Object.fromEntries(fields.map(([name]) => [name, value[name]])) as Partial<T>;
}

/** Trimmed; the fallback when nothing is left. */
export function readString<Fallback = undefined>(
  value: unknown,
  fallback?: Fallback,
): string | Fallback {
  const text = isText(value) ? value.trim() : '';
  return text || (fallback as Fallback);
}

/** A text by which things are looked up; "constructor" would be found in every table. */
export function readKey(value: unknown): string | undefined {
  const key = readString(value);
  return key !== undefined && key in Object.prototype ? undefined : key;
}

/** Also from a text that begins with a number, with a decimal point or comma. */
export function readNumber<Fallback = undefined>(
  value: unknown,
  fallback?: Fallback,
): number | Fallback {
  const number = isText(value) ? Number.parseFloat(value.replace(',', '.')) : value;
  return isNumber(number) ? number : (fallback as Fallback);
}

export function readBoolean<Fallback = undefined>(
  value: unknown,
  fallback?: Fallback,
): boolean | Fallback {
  return isFlag(value) ? value : (fallback as Fallback);
}

/** A time in seconds, milliseconds or words; now where there is none. */
export function readTimestamp(value: unknown): number {
  const time = isText(value) ? Date.parse(value) : value;
  if (!isNumber(time)) return now();
  const isReady = isText(value) || time > FIRST_MILLISECONDS;
  return validTime(isReady ? time : time * 1000) ?? now();
}

/** Undefined for numbers beyond the calendar, which would break whoever shows them. */
export function validTime(time: number | undefined): number | undefined {
  return Number.isNaN(new Date(time ?? Number.NaN).getTime()) ? undefined : time;
}

/** HH:MM */
export function readClockTime(value: unknown, fallback: string): string {
  const [, hours, minutes] = /^\s*([01]?\d|2[0-3]):([0-5]\d)/.exec(readString(value, '')) ?? [];
  return hours ? `${hours.padStart(2, '0')}:${minutes}` : fallback;
}
