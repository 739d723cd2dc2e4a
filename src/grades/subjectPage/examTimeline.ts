import type { Grade } from '#/data/model/records.ts';

/** A coming test, a past test whose grade is missing, or a grade. */
export type ExamStatus = 'anstehend' | 'ausstehend' | 'vergangen';

export interface Exam {
  grade: Grade;
  status: ExamStatus;
}

const STATUS_ORDER: ExamStatus[] = ['anstehend', 'ausstehend', 'vergangen'];

/** Coming tests first, then missing grades, then the newest grades. `today` is a local midnight. */
export function examTimeline(grades: Grade[], today: number): Exam[] {
  const exams = grades.map((grade): Exam => ({ grade, status: examStatus(grade, today) }));
  return exams.sort((a, b) => {
    if (a.status !== b.status) {
      return STATUS_ORDER.indexOf(a.status) - STATUS_ORDER.indexOf(b.status);
    }
    const daysApart = a.grade.date - b.grade.date;
    return a.status === 'anstehend' ? daysApart : -daysApart;
  });
}

function examStatus({ isPending, date }: Grade, today: number): ExamStatus {
  if (!isPending) return 'vergangen';
  return date >= today ? 'anstehend' : 'ausstehend';
}
