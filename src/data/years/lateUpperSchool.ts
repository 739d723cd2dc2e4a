import type { SchoolYear, Term } from '../model/records.ts';
import { startYearOf } from './schoolYears.ts';

/**
 * Whether the stored start of the upper school is one year too late. Earlier versions stored it
 * so when a pupil set up the planner in the second of the two years. The planner then shows the
 * half-year 12/1, not 13/1.
 */
export function runsYearLate(year: SchoolYear): boolean {
  const { oberstufe, oberstufeJahrgaenge, gradeLevel, startDate, createdAt } = year;
  const [, secondLevel] = oberstufeJahrgaenge ?? [12, 13];
  // `gradeLevel` is the year group at `createdAt`. A pupil in 13 in October 2026 cannot have begun
  // 12 in September 2026 (`startDate`), because 12 would then end only in June 2027.
  const firstClassEnd = new Date(startYearOf(startDate) + 1, 5, 1).getTime();
  return Boolean(oberstufe) && gradeLevel === secondLevel && createdAt < firstClassEnd;
}

/** The right start of an upper-school year for which `runsYearLate` is true. */
export function trueStartDate({ startDate }: SchoolYear): number {
  return new Date(startYearOf(startDate) - 1, 8, 1).getTime();
}

/** The entries dated in the second year, with terms 1 and 2 changed to that year's 3 and 4. */
export function inSecondClass<Entry extends { term?: Term }>(
  entries: Entry[],
  { startDate }: SchoolYear,
  dateOf: (entry: Entry) => number,
): Entry[] {
  // If some entries already have terms of the second year, the pupil has chosen the right terms.
  if (entries.some(({ term = 1 }) => term >= 3)) return [];
  // The stored start is one year too late, so it is when the second year began.
  const secondClassStart = new Date(startYearOf(startDate), 7, 1).getTime();
  return entries
    .filter((entry) => dateOf(entry) >= secondClassStart)
    .map((entry) => ({ ...entry, term: entry.term === 2 ? 4 : 3 }));
}
