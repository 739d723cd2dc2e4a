import type { Grade, Subject, Term } from '#/data/model/records.ts';
import { type UpperYears, upperSchoolTerms } from '#/data/model/schoolConstants.ts';
import type { GradingConfig } from '#/data/model/settings.ts';
import { subjectAveragePoints } from '#/grades/rules/averages.ts';
import { type Aufgabenfeld, aufgabenfeldOf } from './subjectClasses.ts';

export const HALF_YEARS_PER_SUBJECT = 4;

/** The result of one subject in one half-year ("Halbjahresleistung", HJL). */
export interface HalfYearResult {
  subjectId: string;
  subjectName: string;
  term: Term;
  termLabel: string;
  /** Whole points, 0 to 15. */
  points: number;
  isLeistungsfach: boolean;
  aufgabenfeld: Aufgabenfeld;
  /** Multiplies the points in Block I. It is 1 until `selectBlockI` sets it. */
  weight: number;
}

export function upperSchoolSubjects(subjects: Subject[]): Subject[] {
  return subjects.filter(({ system }) => system === 'oberstufe');
}

export function advancedCourses(subjects: Subject[]): Subject[] {
  return upperSchoolSubjects(subjects).filter(({ leistungsfach }) => leistungsfach);
}

/** By subject, then by half-year. A half-year without a grade that counts has no result. */
export function halfYearResults(
  subjects: Subject[],
  grades: Grade[],
  config: GradingConfig,
  year?: UpperYears,
): HalfYearResult[] {
  const terms = upperSchoolTerms(year);
  const gradesBySubject = Map.groupBy(grades, (grade) => grade.subjectId);

  return upperSchoolSubjects(subjects).flatMap((subject) => {
    const gradesByTerm = Map.groupBy(
      gradesBySubject.get(subject.id) ?? [],
      ({ term }) => term ?? 1,
    );
    const ofSubject = {
      subjectId: subject.id,
      subjectName: subject.name,
      isLeistungsfach: subject.leistungsfach === true,
      aufgabenfeld: aufgabenfeldOf(subject),
      weight: 1,
    };
    return terms.flatMap(({ term, label }) => {
      const points = subjectAveragePoints(gradesByTerm.get(term) ?? [], subject, config);
      return points === null ? [] : { ...ofSubject, term, termLabel: label, points };
    });
  });
}
