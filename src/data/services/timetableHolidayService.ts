import { now } from '../base/clock.ts';
import type { Holiday } from '../model/records.ts';
import type { AppSettings } from '../model/settings.ts';
import { fetchHolidaysOfYears } from './holidayService.ts';

/** The number of past years whose holidays are read to compute the rotation weeks. */
const MAX_YEARS_BACK = 5;

/**
 * The school and public holidays of this year and the next. A rotation (such as A and B weeks) that
 * skips holiday weeks is counted from `anchorMonday`, so it needs all holidays since then: in
 * January, also last autumn's.
 */
export function fetchTimetableHolidays(
  settings: Pick<AppSettings, 'region' | 'weekRotation'> | null,
): Promise<Holiday[]> {
  const year = new Date(now()).getFullYear();
  const rotation = settings?.weekRotation;
  const anchorYear = rotation?.skipHolidayWeeks ? Number.parseInt(rotation.anchorMonday, 10) : year;
  const firstYear = Math.max(Math.min(anchorYear, year), year - MAX_YEARS_BACK);
  return fetchHolidaysOfYears(settings?.region ?? { country: 'DE' }, firstYear, year + 1);
}
