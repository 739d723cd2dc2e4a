import type { Grade, SchoolYear, Subject, Term } from '#/data/model/records.ts';
import { sampleRecords } from './sampleRecords.ts';

const SUBJECTS: [name: string, short: string, color: string, termPoints: number[]][] = [
  ['Deutsch', 'D', '#0d9488', [10, 11, 12, 12]],
  ['Mathematik', 'M', '#3b82f6', [8, 9, 9, 10]],
  ['Englisch', 'E', '#f97316', [12, 13, 13, 14]],
  ['Geschichte', 'G', '#b45309', [10, 11, 10, 11]],
  ['Politik und Gesellschaft', 'PuG', '#0ea5e9', [11, 10, 12]],
  ['Biologie', 'Bi', '#16a34a', [11, 12, 12, 13]],
  ['Physik', 'Ph', '#06b6d4', [6, 7, 4]],
  ['Französisch', 'F', '#8b5cf6', [8, 8, 9]],
  ['Religion', 'Rel', '#6366f1', [12, 13, 13, 14]],
  ['Kunst', 'Ku', '#ec4899', [11, 13, 12]],
  ['Sport', 'Sp', '#ef4444', [12, 11, 13]],
  ['Geographie', 'Geo', '#84cc16', [7, 9, 10]],
  ['W-Seminar', 'WSe', '#d946ef', [11, 12, 13]],
  ['Chemie', 'Ch', '#eab308', []],
  ['Vokalensemble', 'VE', '#a855f7', []],
];

/**
 * A Bavarian pupil in the last half-year, with 15 subjects. A subject's id is its short name.
 * `schoolFinished` is set, because the app would otherwise ask for a new school year if `now` is in
 * autumn.
 */
export function fullUpperSchool(now: number) {
  const startYear = new Date(now).getFullYear() - 2;
  const noonIn = (days: number) => new Date(new Date(now).setHours(12 + days * 24, 0, 0, 0));
  const year: SchoolYear = {
    id: 'year',
    name: 'Oberstufe',
    startDate: new Date(startYear, 8, 1).getTime(),
    active: true,
    oberstufe: true,
    createdAt: 1,
    abitur: {
      examSubjectIds: ['D', 'M', 'E', 'G', 'Bi'],
      examDates: { D: +noonIn(51), M: +noonIn(56), E: +noonIn(59), G: +noonIn(69) },
      struckKeys: ['Geo:1'],
      targetGrade: 1.5,
    },
  };
  const subjects = SUBJECTS.map(
    ([name, short, color], position): Subject => ({
      id: short,
      name,
      short,
      color,
      position,
      category: 'hauptfach',
      system: 'oberstufe',
      leistungsfach: short === 'E',
      schoolYearId: year.id,
      createdAt: 1,
    }),
  );
  const grades = SUBJECTS.flatMap(([, subjectId, , termPoints], row) =>
    termPoints.flatMap((value, index) =>
      ['klausur', 'muendlich', 'referat'].map(
        (kind, month): Grade => ({
          id: `${subjectId}-${index}-${kind}`,
          subjectId,
          value,
          kind,
          term: (index + 1) as Term,
          date: new Date(startYear, 8 + index * 5 + month, 1 + row).getTime(),
          schoolYearId: year.id,
        }),
      ),
    ),
  );
  const settings = sampleRecords('upper', now).settings.map((row) => ({
    ...row,
    schoolFinished: true,
  }));
  return { settings, schoolYears: [year], subjects, grades };
}
