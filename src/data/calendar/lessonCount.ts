import { timeToMinutes } from '../base/dates.ts';
import { countOf } from '../base/german.ts';
import type { Lesson } from '../model/records.ts';

const LESSON_MINUTES = 45;

/** The number of school lessons: a double lesson counts as two, a short one as one. */
export function lessonCount(lessons: Pick<Lesson, 'start' | 'end'>[]): number {
  const minutes = ({ start, end }: Pick<Lesson, 'start' | 'end'>) =>
    timeToMinutes(end) - timeToMinutes(start);
  const periods = lessons.map((lesson) => Math.round(minutes(lesson) / LESSON_MINUTES));
  return periods.reduce((sum, count) => sum + Math.max(1, count), 0);
}

/** "6 Stunden" */
export function lessonsText(lessons: Pick<Lesson, 'start' | 'end'>[]): string {
  return countOf(lessonCount(lessons), 'Stunde', 'Stunden');
}
