import { dayKeyToMs, dayStartPlus, isoLocal, timeToMinutes } from '../base/dates.ts';
import type { Task } from '../model/records.ts';
import { type DayClock, DEVICE_CLOCK } from '../reminders/dayClock.ts';
import type { DayResolution } from './dayResolution.ts';

// The backend uses these functions, too.

/** Longer than any holidays. */
const SEARCH_LIMIT_DAYS = 60;

type DueTask = Pick<Task, 'dueDate' | 'done' | 'kind' | 'subjectId' | 'createdAt'>;

/** The day or moment at which a task is due; undefined if it has no date and no lesson. */
export type DueDayOf = (task: DueTask) => number | undefined;

/** `day` is a midnight of the running code's time zone. */
type LessonsOfDay = (day: number) => Pick<DayResolution, 'heldLessons'>;

/**
 * Open homework without a date is due in the subject's next lesson, but not in the one in which it
 * was entered.
 */
export function createDueDays(
  resolveDay: LessonsOfDay,
  now: Date | number,
  clock: DayClock = DEVICE_CLOCK,
): DueDayOf {
  return ({ dueDate, done, kind, subjectId, createdAt }) => {
    if (dueDate !== undefined || done || kind !== 'hausaufgabe') return dueDate;
    const today = dayKeyToMs(clock.dayOf(Number(now)));
    for (let offset = 0; offset <= SEARCH_LIMIT_DAYS; offset += 1) {
      const day = dayStartPlus(today, offset);
      const at = (minute: number) => clock.at(isoLocal(day), minute);
      const lesson = resolveDay(day).heldLessons.find((other) => other.subjectId === subjectId);
      const isNext =
        lesson &&
        at(timeToMinutes(lesson.start)) > createdAt &&
        at(timeToMinutes(lesson.end)) > Number(now);
      if (isNext) return at(0);
    }
    return undefined;
  };
}

/**
 * The tasks with the days of which reminders remind. Homework without a date has only one, however
 * long it stays open: that of the first lesson after it was entered.
 */
export function withReminderDays<Reminded extends DueTask>(
  tasks: Reminded[],
  resolveDay: LessonsOfDay,
  clock?: DayClock,
): Reminded[] {
  return tasks.map((task) => ({
    ...task,
    dueDate: createDueDays(resolveDay, task.createdAt, clock)(task),
  }));
}
