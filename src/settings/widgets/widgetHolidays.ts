import { addDays, dayKeyToMs, isoLocal } from '#/data/base/dates.ts';
import { isSchoolDay } from '#/data/calendar/schoolDays.ts';
import type { Holiday } from '#/data/model/records.ts';
import type { WidgetData } from './widgetData.ts';
import { dayAndMonth, epochSeconds } from './widgetFormats.ts';

const MAX_HOLIDAYS = 12;
const MAX_DAYS_BACK = 30;
const END_OF_DAY = '24:00';

/** Returns the end of a day's last lesson as HH:MM; undefined on a day without lessons. */
type LastLessonEnd = (day: Date) => string | undefined;

/** The running and coming school holidays, and single days off that would be school days. */
export function buildWidgetHolidays(
  schoolHolidays: Holiday[],
  publicHolidays: Holiday[],
  lastLessonEnd: LastLessonEnd,
  now: Date,
): WidgetData['holidays'] {
  const all = [...schoolHolidays, ...publicHolidays];
  const ranges = schoolHolidays.filter(({ startDate, endDate }) => endDate > startDate);
  // This also leaves out the `ranges` themselves, because their first day is no school day.
  const singleDays = all.filter(({ startDate }) => isSchoolDay(startDate, ranges));
  const today = isoLocal(now);
  const coming = [...ranges, ...singleDays]
    .filter(({ endDate }) => endDate >= today)
    .sort((a, b) => a.startDate.localeCompare(b.startDate))
    .slice(0, MAX_HOLIDAYS);

  return {
    items: coming.map((holiday) => {
      const { id, name, startDate, endDate } = holiday;
      return {
        id,
        name,
        startDate,
        endDate,
        formattedRange: formatHolidayRange(dateOf(startDate), dateOf(endDate)),
        beginsAt: holidayBeginsAt(dateOf(startDate), all, lastLessonEnd),
        endsAt: epochSeconds(dateOf(endDate), END_OF_DAY),
        isPublicHoliday: !ranges.includes(holiday),
      };
    }),
  };
}

function formatHolidayRange(start: Date, end: Date): string {
  const isOneMonth =
    start.getMonth() === end.getMonth() && start.getFullYear() === end.getFullYear();
  return `${isOneMonth ? `${start.getDate()}.` : dayAndMonth(start)} – ${dayAndMonth(end)}`;
}

/** The time at which the last school day before the holidays ends. */
function holidayBeginsAt(start: Date, holidays: Holiday[], lastLessonEnd: LastLessonEnd): number {
  let day = addDays(start, -1);
  for (let steps = 0; steps < MAX_DAYS_BACK && !isSchoolDay(isoLocal(day), holidays); steps += 1) {
    day = addDays(day, -1);
  }
  return epochSeconds(day, lastLessonEnd(day) ?? END_OF_DAY);
}

function dateOf(dayKey: string): Date {
  return new Date(dayKeyToMs(dayKey));
}
