import type { SchoolYear, Term } from '../model/records.ts';
import { startYearOf } from './schoolYears.ts';

/**
 * Former versions started the upper school of a pupil who joined in its second class with that
 * class: such a year shows 12/1 in class 13, and ends a year too late.
 */
export function runsYearLate(year: SchoolYear): boolean {
  const { oberstufe, oberstufeJahrgaenge, gradeLevel, startDate, createdAt } = year;
  const [, secondLevel] = oberstufeJahrgaenge ?? [12, 13];
  // A pupil who joins in the second class does so after the end of the first.
  const firstClassEnd = new Date(startYearOf(startDate) + 1, 5, 1).getTime();
  return Boolean(oberstufe) && gradeLevel === secondLevel && createdAt < firstClassEnd;
}

/** When the upper school of a year that runs late began. */
export function trueStartDate({ startDate }: SchoolYear): number {
  return new Date(startYearOf(startDate) - 1, 8, 1).getTime();
}

/** The grades or absences from the second class, moved there from the first. */
export function inSecondClass<Entry extends { term?: Term }>(
  entries: Entry[],
  { startDate }: SchoolYear,
  dateOf: (entry: Entry) => number,
): Entry[] {
  // A pupil who already uses the second class has entered the right half-years.
  if (entries.some(({ term = 1 }) => term >= 3)) return [];
  const secondClassStart = new Date(startYearOf(startDate), 7, 1).getTime();
  return entries
    .filter((entry) => dateOf(entry) >= secondClassStart)
    .map((entry) => ({ ...entry, term: entry.term === 2 ? 4 : 3 }));
}
