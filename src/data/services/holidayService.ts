import { now } from '../base/clock.ts';
import { isoLocal } from '../base/dates.ts';
import {
  isPublicHoliday,
  regionNeedsSubdivision,
  subdivisionWithSchool,
} from '../calendar/holidays.ts';
import { db } from '../clients/database.ts';
import { readStored, writeStored } from '../device/deviceStorage.ts';
import type { Holiday, Region } from '../model/records.ts';
import {
  HOLIDAY_KINDS,
  type HolidayKind,
  holidayCacheKey,
  requestEntries,
  requestHolidays,
} from './holidayRequest.ts';

const SERVICE_URL = import.meta.env.VITE_HOLIDAY_SERVICE_URL ?? '';
const MAX_AGE_MS = 30 * 86_400_000;
/** Increase this after cached lists have turned out wrong, so that they are fetched again. */
const CACHE_VERSION = 3;

/** The school holidays of a calendar year, by start. Offline, returns the stored ones. */
export function fetchHolidaysForYear(region: Region, year: number): Promise<Holiday[]> {
  return fetchYear('SchoolHolidays', region, year);
}

async function fetchYear(kind: HolidayKind, region: Region, year: number): Promise<Holiday[]> {
  if (regionNeedsSubdivision(region)) return [];

  const cacheKey = holidayCacheKey(kind, region, year);
  const refreshKey = `holidays.lastRefresh.${CACHE_VERSION}.${cacheKey}`;
  const cached = await db.holidays.where('cacheKey').equals(cacheKey).sortBy('startDate');
  const refreshedAt = Number(readStored(refreshKey)) || 0;
  if (cached.length > 0 && now() - refreshedAt < MAX_AGE_MS) return cached;

  try {
    const holidays = await requestHolidays(SERVICE_URL, kind, region, year);
    await db.transaction('rw', db.holidays, async () => {
      await db.holidays.where('cacheKey').equals(cacheKey).delete();
      await db.holidays.bulkPut(holidays);
    });
    writeStored(refreshKey, String(now()));
    return holidays.sort(byStart);
  } catch (error) {
    console.warn(`${kind} error:`, error);
    return cached;
  }
}

/** The school and public holidays from one calendar year to another, both included. */
export async function fetchHolidaysOfYears(
  region: Region,
  firstYear: number,
  lastYear: number,
): Promise<Holiday[]> {
  const lists = await Promise.all(
    yearsFromTo(firstYear, lastYear).flatMap((year) =>
      HOLIDAY_KINDS.map((kind) => fetchYear(kind, region, year)),
    ),
  );
  return eachOnce(lists.flat());
}

/** As `fetchHolidaysOfYears`, but only what is stored on the device, however old. */
export async function readStoredHolidays(
  region: Region,
  firstYear: number,
  lastYear: number,
): Promise<Holiday[]> {
  if (regionNeedsSubdivision(region)) return [];
  const cacheKeys = yearsFromTo(firstYear, lastYear).flatMap((year) =>
    HOLIDAY_KINDS.map((kind) => holidayCacheKey(kind, region, year)),
  );
  return eachOnce(await db.holidays.where('cacheKey').anyOf(cacheKeys).toArray());
}

/** A German region, if possible without holidays today, so that the demo shows a school day. */
export async function pickDemoRegion(): Promise<Region> {
  const day = isoLocal(now());
  try {
    const holidays = await requestEntries(
      SERVICE_URL,
      'SchoolHolidays',
      { country: 'DE' },
      day,
      day,
    );
    return { country: 'DE', subdivision: subdivisionWithSchool(holidays) };
  } catch (error) {
    console.warn('pickDemoRegion error:', error);
    return { country: 'DE', subdivision: 'DE-BY' };
  }
}

function byStart(a: Holiday, b: Holiday): number {
  return a.startDate.localeCompare(b.startDate);
}

function yearsFromTo(firstYear: number, lastYear: number): number[] {
  return Array.from({ length: lastYear - firstYear + 1 }, (_, index) => firstYear + index);
}

/** Removes duplicates, as holidays over New Year are in the lists of both years; sorts by start. */
function eachOnce(holidays: Holiday[]): Holiday[] {
  const byRange = new Map<string, Holiday>();
  for (const holiday of holidays) {
    const { startDate, endDate, name } = holiday;
    byRange.set(`${isPublicHoliday(holiday)}|${startDate}|${endDate}|${name}`, holiday);
  }
  return [...byRange.values()].sort(byStart);
}
