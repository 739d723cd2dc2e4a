import type { Grade, Subject, Term } from '#/data/model/records.ts';
import type { UpperTerm } from '#/data/model/schoolConstants.ts';
import type { GradingConfig } from '#/data/model/settings.ts';
import { gradeScale, hasResult } from '#/data/subjects/gradeScales.ts';
import {
  meanOfResults,
  splitWrittenOralAverages,
  subjectAverage,
  subjectAveragePoints,
  type WrittenOralSplit,
} from '../rules/averages.ts';
import { type NeededGrade, neededGradeForTarget } from '../rules/targets.ts';
import { type GradeTrend, gradeTrend } from '../rules/trends.ts';

/** The half-year of the upper school that the page shows, or all of them. */
export type TermSelection = Term | 'all';

/** What the subject brought in one half-year of the upper school. */
export interface HalfYear {
  term: Term;
  /** Such as 12/1. */
  label: string;
  /** Null without grades. */
  points: number | null;
  gradeCount: number;
}

export interface SubjectResultsInput {
  subject: Subject;
  /** All of the subject that the page knows, oldest first. */
  grades: Grade[];
  /** The half-years to choose from; null outside the upper school. */
  terms: UpperTerm[] | null;
  selected: TermSelection;
  config: GradingConfig;
  trendThreshold: number;
}

export interface SubjectResults {
  /** Of the selection, oldest first. */
  results: Grade[];
  /** Of the selection: tests without a result. */
  pending: Grade[];
  halfYears: HalfYear[] | null;
  average: number | null;
  trend: GradeTrend;
  split: WrittenOralSplit;
  /** Null without a target. */
  needed: NeededGrade | null;
}

/** How the pupil stands in the subject, in the half-year selected or over all. */
export function subjectResults(input: SubjectResultsInput): SubjectResults {
  const { subject, terms, selected, config } = input;
  const selection =
    terms === null || selected === 'all' ? input.grades : gradesOfTerm(input.grades, selected);
  const results = selection.filter(hasResult);
  const halfYears = terms?.map((term) => halfYearResult(term, input)) ?? null;

  return {
    results,
    pending: selection.filter(({ isPending }) => isPending),
    halfYears,
    average: halfYears
      ? upperSchoolAverage(halfYears, selected)
      : subjectAverage(results, subject, config),
    trend: gradeTrend(results, () => subject, config, input.trendThreshold),
    split: splitWrittenOralAverages(results, subject, config),
    needed:
      subject.targetAverage === undefined
        ? null
        : neededGradeForTarget(
            results,
            subject,
            config,
            gradeScale(subject.system),
            subject.targetAverage,
          ),
  };
}

function halfYearResult({ term, label }: UpperTerm, input: SubjectResultsInput): HalfYear {
  const results = gradesOfTerm(input.grades, term).filter(hasResult);
  const points = subjectAveragePoints(results, input.subject, input.config);
  return { term, label, points, gradeCount: results.length };
}

function upperSchoolAverage(halfYears: HalfYear[], selected: TermSelection): number | null {
  const shown = halfYears.filter(({ term }) => selected === 'all' || term === selected);
  return meanOfResults(shown.map(({ points }) => points));
}

function gradesOfTerm(grades: Grade[], term: Term): Grade[] {
  return grades.filter((grade) => (grade.term ?? 1) === term);
}
