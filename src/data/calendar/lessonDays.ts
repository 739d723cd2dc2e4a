import { addDays } from '../base/dates.ts';
import type { Holiday, Lesson } from '../model/records.ts';
import { isHoliday } from './holidays.ts';
import { lessonRunsInWeek, type WeekResolver } from './weekRotation.ts';

// The backend uses these functions, too. All dates are midnights in the running code's time zone.

/** The data that decides which lessons take place on a day. */
export interface LessonDay {
  date: Date;
  weekId: string | null;
  /** Whether the day is in the holidays. */
  isFree: boolean;
}

/** `count` days, beginning with the given midnight. */
export function lessonDaysFrom(
  start: Date,
  count: number,
  weekOf: WeekResolver,
  holidays: Holiday[],
): LessonDay[] {
  return Array.from({ length: count }, (_, offset) => {
    const date = addDays(start, offset);
    return { date, weekId: weekOf(date), isFree: isHoliday(date, holidays) };
  });
}

/** Whether the lesson takes place on the day, provided that the weekday is right. */
export function takesPlaceOn({ weekId, isFree }: LessonDay, lesson: Pick<Lesson, 'weeks'>) {
  return !isFree && lessonRunsInWeek(lesson, weekId);
}
