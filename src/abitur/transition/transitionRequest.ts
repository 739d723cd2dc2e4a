import { dayStartMs } from '#/data/base/dates.ts';
import type { Term } from '#/data/model/records.ts';
import type { AppData } from '#/data/store/core/types.ts';
import { periodForTerm, schoolIdForPeriod } from '#/data/years/schoolPeriods.ts';
import { yearCohort } from '#/data/years/schoolYears.ts';

/** The step from the first year of the upper school into the second. */
export interface TransitionRequest {
  targetTerm: Term;
  fromPeriodId: string;
  toPeriodId: string;
  schoolId: string;
  cohort: string;
  fromGrade: number;
  toGrade: number;
}

export type TransitionState = Pick<
  AppData,
  'activeTerm' | 'authUser' | 'schoolYears' | 'activeSchoolYearId' | 'schoolPeriods'
>;

/** Null unless the half-year changes from the first year to the second. */
export function transitionRequest(
  state: TransitionState,
  targetTerm: Term,
  now: number,
): TransitionRequest | null {
  const isStep = targetTerm >= 3 && state.activeTerm <= 2;
  return isStep ? secondYearRequest(state, targetTerm, now) : null;
}

/** Null if no courses can be taken along: without account, school or running upper-school year. */
export function secondYearRequest(
  state: TransitionState,
  targetTerm: Term,
  now: number,
): TransitionRequest | null {
  if (!state.authUser) return null;

  const year = state.schoolYears.find(({ id }) => id === state.activeSchoolYearId);
  if (!year?.oberstufe || year.archived) return null;
  if (year.endDate !== undefined && year.endDate < dayStartMs(now)) return null;

  const from = periodForTerm(year, state.schoolPeriods, 1);
  const to = periodForTerm(year, state.schoolPeriods, targetTerm);
  if (!from || !to) return null;

  const schoolId = schoolIdForPeriod(to, year);
  if (!schoolId || from.gradeLevel === null || to.gradeLevel === null) return null;
  return {
    targetTerm,
    fromPeriodId: from.id,
    toPeriodId: to.id,
    schoolId,
    cohort: year.cohort ?? yearCohort(year),
    fromGrade: from.gradeLevel,
    toGrade: to.gradeLevel,
  };
}
