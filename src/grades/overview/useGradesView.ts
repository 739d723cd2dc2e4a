import { useMemo } from 'react';
import { useActiveSchoolYear } from '#/data/hooks/useActiveSchoolYear.ts';
import { useAppStore } from '#/data/store/store.ts';
import { resolveGradingSystem } from '#/data/subjects/gradeScales.ts';
import { useGradingSettings } from '../hooks/useGradingSettings.ts';
import { byDate } from '../rules/trends.ts';
import { gradedSpan } from './gradedSpan.ts';
import { subjectGradeRows } from './subjectRows.ts';
import type { GradesTab } from './useGradesTab.ts';

export type GradesView = ReturnType<typeof useGradesView>;

/** The data that several parts of the grades page need. */
export function useGradesView(tab: GradesTab) {
  const subjects = useAppStore((state) => state.subjects);
  const activeTerm = useAppStore((state) => state.activeTerm);
  const schoolYear = useActiveSchoolYear();
  const system = useAppStore((state) => resolveGradingSystem(schoolYear, subjects, state.settings));
  const { config, digits } = useGradingSettings();
  const { yearGrades, year, term } = useGradedSpans();

  const termRows = useMemo(
    () => subjectGradeRows(subjects, term.results, config),
    [subjects, term, config],
  );

  return {
    schoolYear,
    subjects,
    config,
    digits,
    /** The grading system of the school year. */
    system,
    activeTerm,
    /** Sorted by date; includes announced tests. */
    yearGrades,
    year,
    /** The results of the active half-year; outside the upper school, the same as `year`. */
    term,
    termRows,
    /** The results that the tab shows: `year` or `term`. */
    span: tab === 'overview' ? year : term,
  };
}

function useGradedSpans() {
  const subjects = useAppStore((state) => state.subjects);
  const grades = useAppStore((state) => state.grades);
  const allYearGrades = useAppStore((state) => state.allYearGrades);
  const { config } = useGradingSettings();

  const yearGrades = useMemo(() => byDate(allYearGrades), [allYearGrades]);
  const year = useMemo(
    () => gradedSpan(yearGrades, subjects, config),
    [yearGrades, subjects, config],
  );
  // In the upper school, `grades` lacks the results of the other half-years. In other school years,
  // it is the same as `allYearGrades`.
  const hasOneTerm = grades.length === allYearGrades.length;
  const term = useMemo(
    () => (hasOneTerm ? year : gradedSpan(byDate(grades), subjects, config)),
    [hasOneTerm, year, grades, subjects, config],
  );
  return { yearGrades, year, term };
}
