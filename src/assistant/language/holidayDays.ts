import { dayKeyToMs, isoLocal } from '#/data/base/dates.ts';
import { foldGerman } from '#/data/base/german.ts';
import { schoolHolidaysOf } from '#/data/calendar/holidays.ts';
import { dayKeyAfter, nearestSchoolDay } from '#/data/calendar/schoolDays.ts';
import type { Holiday } from '#/data/model/records.ts';

/** What pupils call the holidays around a feast, and the beginning of the holidays' own name. */
const FEASTS: Record<string, string> = {
  weihnachten: 'weihnacht',
  ostern: 'oster',
  pfingsten: 'pfingst',
  fasching: 'fasching',
  fastnacht: 'fastnacht',
  karneval: 'karneval',
};

export const HOLIDAY_NAME = `([a-z]*ferien|${Object.keys(FEASTS).join('|')})`;

/**
 * The school day next to the named holidays, on the given weekday if there is one: "Montag nach den
 * Ferien". Null if the holidays are not known.
 */
export function schoolDayBesideHolidays(
  side: 'vor' | 'nach',
  name: string,
  weekday: number | undefined,
  today: Date,
  holidays: Holiday[],
): Date | null {
  const beginning = FEASTS[name] ?? name.replace(/s?ferien$/, '');
  const day = isoLocal(today);
  const [holiday] = schoolHolidaysOf(holidays)
    .filter((one) => one.endDate >= day && foldGerman(one.name).startsWith(beginning))
    .sort((a, b) => a.startDate.localeCompare(b.startDate));
  if (!holiday) return null;

  const step = side === 'nach' ? 1 : -1;
  let next = dayKeyAfter(side === 'nach' ? holiday.endDate : holiday.startDate, step);
  if (weekday === undefined) return new Date(dayKeyToMs(nearestSchoolDay(next, holidays, step)));
  while (new Date(dayKeyToMs(next)).getDay() !== weekday) next = dayKeyAfter(next, step);
  return new Date(dayKeyToMs(next));
}
