import type { SchoolYear, Term } from '../model/records.ts';
import { startYearOf } from './schoolYears.ts';

/**
 * Whether the stored start of the upper school is one year too late. Earlier versions stored it
 * so when a pupil set up the planner in the second of the two years: class 13 is shown as 12/1.
 */
export function runsYearLate(year: SchoolYear): boolean {
  const { oberstufe, oberstufeJahrgaenge, gradeLevel, startDate, createdAt } = year;
  const [, secondLevel] = oberstufeJahrgaenge ?? [12, 13];
  // `gradeLevel` is the pupil's class when the record was created. If that was the second class,
  // but by the stored start the first one had not ended yet, the stored start is wrong.
  const firstClassEnd = new Date(startYearOf(startDate) + 1, 5, 1).getTime();
  return Boolean(oberstufe) && gradeLevel === secondLevel && createdAt < firstClassEnd;
}

/** The right start of an upper-school year for which `runsYearLate` is true. */
export function trueStartDate({ startDate }: SchoolYear): number {
  return new Date(startYearOf(startDate) - 1, 8, 1).getTime();
}

/** The entries dated in the second class, with their terms changed to those of that class. */
export function inSecondClass<Entry extends { term?: Term }>(
  entries: Entry[],
  { startDate }: SchoolYear,
  dateOf: (entry: Entry) => number,
): Entry[] {
  // If some entries already have terms of the second class, the pupil has chosen the right terms.
  if (entries.some(({ term = 1 }) => term >= 3)) return [];
  // The stored start is one year too late, so the second class began in that year.
  const secondClassStart = new Date(startYearOf(startDate), 7, 1).getTime();
  return entries
    .filter((entry) => dateOf(entry) >= secondClassStart)
    .map((entry) => ({ ...entry, term: entry.term === 2 ? 4 : 3 }));
}
