import { dayStartPlus, timeToMinutes } from '../base/dates.ts';
import type { Task } from '../model/records.ts';
import type { DayResolver } from './dayResolution.ts';

/** Longer than any holidays. */
const SEARCH_LIMIT_DAYS = 60;

/** The day or moment at which a task is due; undefined if it has no date and no lesson. */
export type DueDayOf = (task: Task) => number | undefined;

/**
 * Open homework without a date is due in the subject's next lesson, but not in the one in which it
 * was entered.
 */
export function createDueDays(resolveDay: DayResolver, now: Date): DueDayOf {
  return ({ dueDate, done, kind, subjectId, createdAt }) => {
    if (dueDate !== undefined || done || kind !== 'hausaufgabe') return dueDate;
    for (let offset = 0; offset <= SEARCH_LIMIT_DAYS; offset += 1) {
      const day = dayStartPlus(now, offset);
      const at = (time: string) => new Date(day).setHours(0, timeToMinutes(time));
      const lesson = resolveDay(day).heldLessons.find((other) => other.subjectId === subjectId);
      if (lesson && at(lesson.start) > createdAt && at(lesson.end) > now.getTime()) return day;
    }
    return undefined;
  };
}
