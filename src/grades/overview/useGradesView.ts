import { useMemo } from 'react';
import { DEFAULT_GRADING_CONFIG } from '#/data/settings.ts';
import { useAppStore } from '#/data/store/store.ts';
import { resolveGradingSystem } from '../gradeScales.ts';
import { byDate } from '../trends.ts';
import { useActiveSchoolYear } from '../useActiveSchoolYear.ts';
import { gradedSpan } from './gradedSpan.ts';
import type { GradesTab } from './useGradesTab.ts';

/** What the parts of the grades page have in common. */
export function useGradesView(tab: GradesTab) {
  const subjects = useAppStore((state) => state.subjects);
  const grades = useAppStore((state) => state.grades);
  const allYearGrades = useAppStore((state) => state.allYearGrades);
  const settings = useAppStore((state) => state.settings);
  const activeTerm = useAppStore((state) => state.activeTerm);
  const schoolYear = useActiveSchoolYear();

  const config = settings?.gradingConfig ?? DEFAULT_GRADING_CONFIG;
  const trendThreshold = settings?.trendThreshold ?? 0.2;
  const yearGrades = useMemo(() => byDate(allYearGrades), [allYearGrades]);
  const year = useMemo(
    () => gradedSpan(yearGrades, subjects, config, trendThreshold),
    [yearGrades, subjects, config, trendThreshold],
  );
  const term = useMemo(
    // Only the upper school has more than one half-year.
    () =>
      grades.length === allYearGrades.length
        ? year
        : gradedSpan(byDate(grades), subjects, config, trendThreshold),
    [grades, allYearGrades, year, subjects, config, trendThreshold],
  );

  return {
    schoolYear,
    subjects,
    config,
    digits: settings?.averageDigits ?? 2,
    /** Of the school year. */
    system: resolveGradingSystem(schoolYear, subjects, settings),
    /** The half-year shown, also under the overview. */
    shownTerm: tab === 'overview' ? activeTerm : tab,
    /** Sorted by date, with the tests that are to come. */
    yearGrades,
    year,
    term,
    /** What the tab shows of the two. */
    span: tab === 'overview' ? year : term,
  };
}
