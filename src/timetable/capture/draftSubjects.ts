import type { Subject } from '#/data/model/records.ts';
import { subjectColorForIndex } from '#/data/model/schoolConstants.ts';
import { SUBJECT_CATALOGUE } from '#/data/subjects/subjectCatalogue.ts';
import {
  courseSubjectName,
  findSubjectByName,
  subjectNamesMatch,
} from '#/data/subjects/subjectNames.ts';
import type { WeekGridEntry } from '../editor/weekGrid.ts';
import {
  nameKey,
  type RecognizedLessonRow,
  type SubjectHint,
  type TimetableDraftRow,
} from './draftRows.ts';

/** What a draft needs of a subject: one of the pupil's, one of the setup, or a new one. */
export type DraftSubject = Pick<
  Subject,
  'name' | 'short' | 'color' | 'category' | 'icon' | 'teacher'
>;

export interface DraftSubjects {
  /** The subject of each row, in the order of the rows. */
  ofRows: DraftSubject[];
  /** Those that the pupil does not have yet. */
  added: DraftSubject[];
}

/** The one place that decides the rows' subjects: what the tiles show is what gets written. */
export function resolveDraftSubjects(
  rows: RecognizedLessonRow[],
  subjects: DraftSubject[],
): DraftSubjects {
  const known = [...subjects];
  const ofRows = rows.map((row) => {
    const found = findSubjectForAiRow(known, row.subjectName);
    if (found) return found;
    const subject = newSubject(row, known.length);
    known.push(subject);
    return subject;
  });
  return { ofRows, added: known.slice(subjects.length) };
}

/** The exact name wins over the short form, and that over any likeness: Kunst stays Kunst. */
export function findSubjectForAiRow<Known extends SubjectHint>(
  subjects: Known[],
  rowName: string,
): Known | undefined {
  const name = normalizedName(rowName);
  const inCatalogue = findSubjectByName(name, SUBJECT_CATALOGUE);
  return (
    subjects.find((subject) => nameKey(subject.name) === nameKey(rowName)) ??
    subjects.find((subject) => nameKey(subject.name) === nameKey(name)) ??
    subjects.find(({ short }) => short && nameKey(short) === nameKey(name)) ??
    subjects.find((subject) => subjectNamesMatch(subject.name, name)) ??
    subjects.find(
      (subject) =>
        inCatalogue && findSubjectByName(subject.name, SUBJECT_CATALOGUE) === inCatalogue,
    )
  );
}

export function draftRowsToGridEntries(
  rows: TimetableDraftRow[],
  subjects: DraftSubject[],
): WeekGridEntry[] {
  const { ofRows } = resolveDraftSubjects(rows, subjects);
  return rows.map(({ rid, weekday, start, end, room }, index) => {
    const subject = ofRows[index];
    const { name: title, color } = subject;
    return { id: rid, weekday, start, end, title, color, room, subject };
  });
}

function newSubject({ subjectName, teacher }: RecognizedLessonRow, index: number): DraftSubject {
  const name = normalizedName(subjectName);
  const known = findSubjectByName(name, SUBJECT_CATALOGUE);
  return {
    name: known?.name ?? name,
    short: known?.short ?? (name.length <= 4 ? name.toUpperCase() : name.slice(0, 3)),
    color: subjectColorForIndex(index),
    category: known?.category ?? 'nebenfach',
    teacher,
  };
}

/** Every seminar becomes "W-Seminar" or "P-Seminar". */
function normalizedName(subjectName: string): string {
  return courseSubjectName({ subjectName }) ?? subjectName;
}
