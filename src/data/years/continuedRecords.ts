import type { Deck, Grade, Task } from '../model/records.ts';
import type { BuiltSchoolYear } from './newSchoolYear.ts';

export interface ContinuedRecords {
  tasks: Task[];
  grades: Grade[];
  decks: Deck[];
}

/**
 * What moves along from the year that ends: open tasks and announced tests that are due on or after
 * the day `from`, open tasks without a date, and the decks of subjects that go on.
 */
export function continuedRecords(
  { tasks, grades, decks }: ContinuedRecords,
  { year, currentPeriod, continuedSubjects }: BuiltSchoolYear,
  from: number,
): ContinuedRecords {
  const schoolYearId = year.id;
  const subjectIdFor = (id: string | undefined) => continuedSubjects.get(id ?? '');
  return {
    tasks: tasks
      .filter(({ done, dueDate = from }) => !done && dueDate >= from)
      .map((task) => ({ ...task, schoolYearId, subjectId: subjectIdFor(task.subjectId) })),
    grades: grades.flatMap((grade) => {
      const subjectId = subjectIdFor(grade.subjectId);
      if (!subjectId || !grade.isPending || grade.date < from) return [];
      const term = currentPeriod.kind === 'upper-13' ? 3 : 1;
      return [{ ...grade, schoolYearId, subjectId, term }];
    }),
    decks: decks.flatMap((deck) => {
      const subjectId = subjectIdFor(deck.subjectId);
      return subjectId ? [{ ...deck, subjectId }] : [];
    }),
  };
}
