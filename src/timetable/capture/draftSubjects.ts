import type { Subject } from '#/data/model/records.ts';
import { subjectColorForIndex } from '#/data/model/schoolConstants.ts';
import { findKnownSubject, findSubjectByName } from '#/data/subjects/findSubject.ts';
import { courseSubjectName } from '#/data/subjects/subjectNames.ts';
import type { WeekGridEntry } from '../editor/weekGrid.ts';
import type { RecognizedLessonRow, TimetableDraftRow } from './draftRows.ts';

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
    const found = findSubjectByName(row.subjectName, known);
    if (found) return found;
    const subject = newSubject(row, known.length);
    known.push(subject);
    return subject;
  });
  return { ofRows, added: known.slice(subjects.length) };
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
  const known = findKnownSubject(name);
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
