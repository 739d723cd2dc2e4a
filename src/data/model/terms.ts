import type { Absence, Grade, Lesson, SchoolYear, UpperPeriod } from './records.ts';

/** The year of the upper school that a half-year belongs to. */
export function upperPeriodForTerm(term: number): UpperPeriod {
  return term <= 2 ? 'upper-12' : 'upper-13';
}

/**
 * Whether a grade belongs to the half-year shown; outside the upper school, all grades do. Announced
 * tests belong to every half-year, since the next half-year may begin before they are written.
 */
export function inActiveTerm(
  record: Pick<Grade, 'term' | 'isPending'>,
  schoolYear: SchoolYear | null,
  term: number,
): boolean {
  return !schoolYear?.oberstufe || record.isPending === true || (record.term ?? 1) === term;
}

/** An open excuse is shown in every half-year, because it can be due in the next one. */
export function absenceInActiveTerm(
  absence: Pick<Absence, 'term' | 'status'>,
  schoolYear: SchoolYear | null,
  term: number,
): boolean {
  return absence.status === 'offen' || inActiveTerm(absence, schoolYear, term);
}

export function lessonInActiveTerm(
  lesson: Pick<Lesson, 'upperPeriod'>,
  schoolYear: { oberstufe?: boolean | null } | null | undefined,
  term: number,
): boolean {
  if (!schoolYear?.oberstufe || !lesson.upperPeriod) return true;
  return lesson.upperPeriod === upperPeriodForTerm(term);
}
