import { now } from '#/data/base/clock.ts';
import { dayKeyToMs, formatDate, isoLocal } from '#/data/base/dates.ts';

/** In years; the service behind the AI features accepts nobody younger. */
export const AI_MIN_AGE = 13;
/** In years. */
const MIN_BIRTH_DATE_AGE = 5;

/** The first day that a field for the birth date accepts. */
export const EARLIEST_BIRTH_DATE = '1950-01-01';

/** The last day that a field for the birth date accepts, as YYYY-MM-DD. */
export function latestBirthDate(today = new Date(now())): string {
  const year = today.getFullYear() - MIN_BIRTH_DATE_AGE;
  return isoLocal(new Date(year, today.getMonth(), today.getDate()));
}

/**
 * Whole years since a day written as YYYY-MM-DD. Null for a day that does not exist, is in the
 * future, or is too long ago for a birth date.
 */
export function ageFromBirthDate(text: string, today = new Date(now())): number | null {
  const birthDate = text.trim();
  if (!/^\d{4}-\d{2}-\d{2}$/.test(birthDate)) return null;
  const [year, month, day] = birthDate.split('-').map(Number);
  const isRealDay = new Date(Date.UTC(year, month - 1, day)).toISOString().startsWith(birthDate);
  if (!isRealDay) return null;

  const monthsToGo = month - (today.getMonth() + 1);
  const hasHadBirthday = monthsToGo < 0 || (monthsToGo === 0 && day <= today.getDate());
  const age = today.getFullYear() - year - (hasHadBirthday ? 0 : 1);
  return age >= 0 && age <= 120 ? age : null;
}

/** Formats a day written as YYYY-MM-DD like "3. März 2012", which never wraps. */
export function formatIsoDateLong(day: string): string {
  const date = formatDate(dayKeyToMs(day), { day: 'numeric', month: 'long', year: 'numeric' });
  return date.replaceAll(' ', '\u00a0');
}

export function meetsMinimumAge(birthDate: string, today = new Date(now())): boolean {
  return (ageFromBirthDate(birthDate, today) ?? 0) >= MIN_BIRTH_DATE_AGE;
}

/** What is wrong with an entered birth date; null as long as nothing is, or it is still being typed. */
export function birthDateError(birthDate: string): string | null {
  // While a year is being typed, it begins with zeros.
  return birthDate < '1' || meetsMinimumAge(birthDate) ? null : 'Stimmt das Jahr?';
}

export function isAiAgeReached(birthDate: string, today = new Date(now())): boolean {
  return (ageFromBirthDate(birthDate, today) ?? 0) >= AI_MIN_AGE;
}

/** Whether the pupil is known to be younger than the AI features require. */
export function isTooYoungForAi(birthDate: string): boolean {
  return (ageFromBirthDate(birthDate) ?? AI_MIN_AGE) < AI_MIN_AGE;
}

/** Whether friends, sharing and AI need the parents' consent at this age. */
export function isUnder16(birthDate: string): boolean {
  return (ageFromBirthDate(birthDate) ?? 99) < 16;
}
