import { isHoliday } from '#/data/calendar/holidays.ts';
import type { Holiday, SchoolYear } from '#/data/model/records.ts';
import { isBeruflichSchoolType } from '#/data/model/schoolConstants.ts';
import { cohortLabel, startYearOf, yearCohort } from '#/data/years/schoolYears.ts';

export function isHolidayOn(holiday: Holiday | null, date: Date): boolean {
  return holiday !== null && isHoliday(date, [holiday]);
}

export function isSummerHolidayOn(holiday: Holiday | null, date: Date): boolean {
  return isHolidayOn(holiday, date) && /sommerferien/i.test(holiday?.name ?? '');
}

/** Whether pupils often leave school after this year: Abitur, Mittlere Reife, FOS or BOS. */
export function mayEndSchool({ oberstufe, abschluss, schoolType }: SchoolYear): boolean {
  return Boolean(oberstufe || abschluss) || isBeruflichSchoolType(schoolType);
}

/** `date` is in the summer holidays, when the school year after them already counts as current. */
export function isCurrentSchoolYear(year: SchoolYear | undefined, date: Date): boolean {
  if (!year) return false;
  const calendarYear = date.getFullYear();
  if (!year.oberstufe) return yearCohort(year) === cohortLabel(calendarYear);

  const startYear = startYearOf(year.startDate);
  const isRunning = startYear <= calendarYear && calendarYear < startYear + 2;
  return isRunning && yearCohort(year) === cohortLabel(startYear, true);
}
