import { isHoliday } from '#/data/calendar/holidays.ts';
import type { Holiday, SchoolYear } from '#/data/model/records.ts';
import { isBeruflichSchoolType } from '#/data/model/schoolConstants.ts';
import { nextGradeLevel } from '#/data/years/schoolSetup.ts';
import { cohortLabel, startYearOf, yearCohort } from '#/data/years/schoolYears.ts';

export function isHolidayOn(holiday: Holiday | null, date: Date): boolean {
  return holiday !== null && isHoliday(date, [holiday]);
}

export function isSummerHolidayOn(holiday: Holiday | null, date: Date): boolean {
  return isHolidayOn(holiday, date) && /sommerferien/i.test(holiday?.name ?? '');
}

/**
 * Whether pupils often leave school after this year: after the Abitur, at a FOS or BOS, after the
 * last class of any other school, from class 9 on at a Haupt-/Mittelschule, and after class 10
 * where the type of school is unknown.
 */
export function mayEndSchool(year: SchoolYear): boolean {
  const { oberstufe, schoolType = null, gradeLevel } = year;
  if (oberstufe || isBeruflichSchoolType(schoolType)) return true;
  if (!gradeLevel) return false;
  const region = year.region ?? { country: 'DE' };
  const isLastClass = nextGradeLevel({ region, schoolType, gradeLevel }) === null;
  return (
    isLastClass ||
    (schoolType === 'H' && gradeLevel === 9) ||
    (schoolType === null && gradeLevel === 10)
  );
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
