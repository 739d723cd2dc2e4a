import type { Grade, Subject } from '#/data/records.ts';
import { MONTH_LABELS_SHORT } from '../chartStyle.ts';
import { daysBetweenDates } from '../dayTexts.ts';
import { hasResult } from '../gradeTally.ts';

/** A test that is to come, one whose grade is missing, or a grade. */
export interface TimelineItem {
  grade: Grade;
  subject: Subject;
  /** Calendar days from today, negative for the past. */
  days: number;
  state: 'upcoming' | 'awaiting' | 'recent';
}

export interface TimelineMonth {
  /** Such as "MAI 2026". */
  label: string;
  items: TimelineItem[];
}

/** The tests and grades of the subjects by month, oldest first. `today` is a local midnight. */
export function examsTimeline(
  grades: Grade[],
  subjects: Subject[],
  today: number,
): TimelineMonth[] {
  const subjectsById = new Map(subjects.map((subject) => [subject.id, subject]));
  const months: TimelineMonth[] = [];
  for (const grade of grades.toSorted((a, b) => a.date - b.date)) {
    const subject = subjectsById.get(grade.subjectId);
    if (!subject || !(grade.isPending || hasResult(grade))) continue;

    const label = monthLabel(grade.date);
    if (months.at(-1)?.label !== label) months.push({ label, items: [] });
    const days = daysBetweenDates(today, grade.date);
    months.at(-1)?.items.push({ grade, subject, days, state: stateOf(grade, days) });
  }
  return months;
}

function stateOf(grade: Grade, days: number): TimelineItem['state'] {
  if (!grade.isPending) return 'recent';
  return days >= 0 ? 'upcoming' : 'awaiting';
}

function monthLabel(ms: number): string {
  const date = new Date(ms);
  return `${MONTH_LABELS_SHORT[date.getMonth()]} ${date.getFullYear()}`.toUpperCase();
}
