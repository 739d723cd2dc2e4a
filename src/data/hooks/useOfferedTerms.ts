import { useMemo } from 'react';
import { selectableUpperTerms } from '../calendar/upperTerms.ts';
import type { Subject, Term } from '../model/records.ts';
import type { UpperHalfYear } from '../model/schoolConstants.ts';
import { useAppStore } from '../store/store.ts';
import { useRegionHolidays } from './useRegionHolidays.ts';
import { useSubjectYear } from './useSubjectYear.ts';

/** The half-years that a grade of the subject can belong to; null outside the upper school. */
export function useOfferedTerms(subject: Subject, gradeTerm?: Term): UpperHalfYear[] | null {
  const year = useSubjectYear(subject);
  const yearGrades = useAppStore((state) => state.allYearGrades);
  const activeTerm = useAppStore((state) => state.activeTerm);
  const holidays = useRegionHolidays();

  return useMemo(() => {
    // Without a school year, the half-years of the upper school are unknown, so none are offered.
    if (!year) return subject.system === 'oberstufe' ? [] : null;
    if (!year.oberstufe) return null;
    const grades = [...yearGrades, { term: gradeTerm }];
    return selectableUpperTerms({ year, grades, activeTerm, holidays });
  }, [year, subject.system, yearGrades, gradeTerm, activeTerm, holidays]);
}
