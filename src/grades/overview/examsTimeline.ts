import type { Grade, Subject } from '#/data/model/records.ts';
import { hasResult } from '#/data/subjects/gradeScales.ts';
import { MONTH_LABELS_SHORT } from '../charts/chartStyle.ts';
import { daysBetweenDates } from '../rules/dayTexts.ts';

/** A grade, a coming test, or a past test whose grade is missing. */
export type TimelineItem = { grade: Grade; subject: Subject } & (
  | { state: 'recent' }
  | {
      state: 'upcoming' | 'awaiting';
      /** Calendar days from today, negative for the past. */
      days: number;
    }
);

export interface TimelineMonth {
  /** Such as "MAI 2026". */
  label: string;
  /** Local midnight of its first day. */
  start: number;
  items: TimelineItem[];
}

/**
 * The tests and grades of the subjects by month. The grades must be sorted by date; `today` is a
 * local midnight.
 */
export function examsTimeline(
  grades: Grade[],
  subjects: Subject[],
  today: number,
): TimelineMonth[] {
  const subjectsById = new Map(subjects.map((subject) => [subject.id, subject]));
  const months: TimelineMonth[] = [];
  let items: TimelineItem[] = [];
  let monthEnd = Number.NEGATIVE_INFINITY;
  for (const grade of grades) {
    const subject = subjectsById.get(grade.subjectId);
    if (!subject || !(grade.isPending || hasResult(grade))) continue;

    if (grade.date >= monthEnd) {
      const date = new Date(grade.date);
      const [year, month] = [date.getFullYear(), date.getMonth()];
      const label = `${MONTH_LABELS_SHORT[month]} ${year}`.toUpperCase();
      monthEnd = new Date(year, month + 1, 1).getTime();
      items = [];
      months.push({ label, start: new Date(year, month, 1).getTime(), items });
    }
    items.push(timelineItem(grade, subject, today));
  }
  return months;
}

function timelineItem(grade: Grade, subject: Subject, today: number): TimelineItem {
  if (!grade.isPending) return { grade, subject, state: 'recent' };
  const days = daysBetweenDates(today, grade.date);
  return { grade, subject, state: days >= 0 ? 'upcoming' : 'awaiting', days };
}
