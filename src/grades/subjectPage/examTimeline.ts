import type { Grade } from '#/data/model/records.ts';
import { byDate } from '../rules/trends.ts';

/** A coming test, a past test whose grade is missing, or a grade. */
export type ExamStatus = 'anstehend' | 'ausstehend' | 'vergangen';

export interface Exam {
  grade: Grade;
  status: ExamStatus;
}

/** Coming tests first, then missing grades, then the newest grades. `today` is a local midnight. */
export function examTimeline(grades: Grade[], today: number): Exam[] {
  const exams = byDate(grades).map((grade) => ({ grade, status: examStatus(grade, today) }));
  const withStatus = (wanted: ExamStatus) => exams.filter(({ status }) => status === wanted);
  return [
    ...withStatus('anstehend'),
    ...withStatus('ausstehend').reverse(),
    ...withStatus('vergangen').reverse(),
  ];
}

function examStatus({ isPending, date }: Grade, today: number): ExamStatus {
  if (!isPending) return 'vergangen';
  return date >= today ? 'anstehend' : 'ausstehend';
}
