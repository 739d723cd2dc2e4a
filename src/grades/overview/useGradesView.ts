import { useMemo } from 'react';
import { DEFAULT_GRADING_CONFIG } from '#/data/settings.ts';
import { useAppStore } from '#/data/store/store.ts';
import { resolveGradingSystem } from '../gradeScales.ts';
import { resultsByDate } from '../trends.ts';
import { useActiveSchoolYear } from '../useActiveSchoolYear.ts';
import { subjectGradeRows } from './subjectRows.ts';
import type { GradesTab } from './useGradesTab.ts';

/** What the parts of the grades page have in common. */
export function useGradesView(tab: GradesTab) {
  const subjects = useAppStore((state) => state.subjects);
  const grades = useAppStore((state) => state.grades);
  const yearGrades = useAppStore((state) => state.allYearGrades);
  const settings = useAppStore((state) => state.settings);
  const activeTerm = useAppStore((state) => state.activeTerm);
  const schoolYear = useActiveSchoolYear();

  const config = settings?.gradingConfig ?? DEFAULT_GRADING_CONFIG;
  const digits = settings?.averageDigits ?? 2;
  const trendThreshold = settings?.trendThreshold ?? 0.2;

  const termResults = useMemo(() => resultsByDate(grades), [grades]);
  const yearResults = useMemo(() => resultsByDate(yearGrades), [yearGrades]);
  const results = tab === 'overview' ? yearResults : termResults;
  const termRows = useMemo(
    () => subjectGradeRows(subjects, termResults, config, trendThreshold),
    [subjects, termResults, config, trendThreshold],
  );
  const rows = useMemo(
    () =>
      results === termResults
        ? termRows
        : subjectGradeRows(subjects, results, config, trendThreshold),
    [subjects, results, termResults, termRows, config, trendThreshold],
  );

  return {
    schoolYear,
    subjects,
    config,
    digits,
    /** Of the school year. */
    system: resolveGradingSystem(schoolYear, subjects, settings),
    /** The half-year shown, also under the overview. */
    term: tab === 'overview' ? activeTerm : tab,
    yearGrades,
    /** Results are sorted by date. */
    termResults,
    yearResults,
    termRows,
    /** Of the tab. */
    results,
    rows,
  };
}
