import type { Deck, Grade, Task, Term } from '../model/records.ts';
import type { BuiltSchoolYear } from './newSchoolYear.ts';

interface ContinuedRecords {
  tasks: Task[];
  grades: Grade[];
  decks: Deck[];
}

/** Which records move from the ending year into the new one. */
export interface Continuation {
  endedYearId: string;
  schoolYearId: string;
  term: Term;
  /** Tasks and tests that are due before this moment stay in the old year. */
  from: number;
  /** Ids of the new subjects, by the id of the old subject that each one continues. */
  subjectIds: Record<string, string | undefined>;
}

/** Null when the new year does not end another year. */
export function continuationOf(built: BuiltSchoolYear, from: number): Continuation | null {
  const { endedYearId, year, currentPeriod, continuedSubjects } = built;
  if (!endedYearId) return null;
  const term = currentPeriod.kind === 'upper-13' ? 3 : 1;
  const subjectIds = Object.fromEntries(continuedSubjects);
  return { endedYearId, schoolYearId: year.id, term, from, subjectIds };
}

/**
 * The records that move into the new year: open tasks, unless they were due before `from`, and the
 * decks and coming tests of the subjects that continue.
 */
export function continuedRecords(
  { tasks, grades, decks }: ContinuedRecords,
  { schoolYearId, term, from, subjectIds }: Continuation,
): ContinuedRecords {
  const subjectIdFor = (id = '') => subjectIds[id];
  return {
    tasks: tasks
      .filter(({ done, dueDate = from }) => !done && dueDate >= from)
      .map((task) => ({ ...task, schoolYearId, subjectId: subjectIdFor(task.subjectId) })),
    grades: grades.flatMap((grade) => {
      const subjectId = subjectIdFor(grade.subjectId);
      const isAhead = grade.isPending && grade.date >= from;
      return subjectId && isAhead ? [{ ...grade, schoolYearId, subjectId, term }] : [];
    }),
    decks: decks.flatMap((deck) => {
      const subjectId = subjectIdFor(deck.subjectId);
      return subjectId ? [{ ...deck, subjectId }] : [];
    }),
  };
}
