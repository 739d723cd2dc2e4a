import type { AbiturSettings } from '#/data/model/abiturSettings.ts';
import type { Term } from '#/data/model/records.ts';
import { DEFAULT_GRADING_CONFIG } from '#/data/model/settings.ts';
import { buildGrade, buildSubject } from './buildRecords.ts';

/** The points of each half-year by subject name; "LK" in the name makes it an advanced course. */
export type TermPoints = Record<string, number[]>;

/** The input of the Abitur engine. A subject's id is its name. */
export function upperSchoolYear(points: TermPoints, abitur?: Partial<AbiturSettings>) {
  return {
    subjects: Object.keys(points).map((name) =>
      buildSubject({ id: name, name, system: 'oberstufe', leistungsfach: name.includes('LK') }),
    ),
    allYearGrades: Object.entries(points).flatMap(([subjectId, values]) =>
      values.map((value, index) => buildGrade({ subjectId, value, term: (index + 1) as Term })),
    ),
    abitur,
    config: DEFAULT_GRADING_CONFIG,
  };
}

/** `count` half-year results of equal points, up to `terms` each in courses that no rule mentions. */
export function plainCourses(count: number, points: number, name = 'Kurs', terms = 4): TermPoints {
  return Object.fromEntries(
    Array.from({ length: Math.ceil(count / terms) }, (_, index) => [
      `${name} ${index}`,
      Array(Math.min(terms, count - index * terms)).fill(points),
    ]),
  );
}
