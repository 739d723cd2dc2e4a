import { now } from '../base/clock.ts';
import { isoLocal } from '../base/dates.ts';
import { regionNeedsSubdivision, subdivisionWithSchool } from '../calendar/holidays.ts';
import { db } from '../clients/database.ts';
import {
  readStored,
  readStoredJson,
  writeStored,
  writeStoredJson,
} from '../device/deviceStorage.ts';
import type { Holiday, Region } from '../model/records.ts';
import { requestEntries, requestHolidays, toHoliday } from './holidayRequest.ts';

const SERVICE_URL = import.meta.env.VITE_HOLIDAY_SERVICE_URL ?? '';
const MAX_AGE_MS = 30 * 86_400_000;
/** Increase this after cached lists have turned out wrong, so that they are fetched again. */
const CACHE_VERSION = 3;

interface PublicHolidayCache {
  version?: number;
  at: number;
  list: Holiday[];
}

/** The school holidays of a calendar year, by start. Offline, returns the stored ones. */
export async function fetchHolidaysForYear(region: Region, year: number): Promise<Holiday[]> {
  if (regionNeedsSubdivision(region)) return [];

  const cacheKey = holidayCacheKey(region, year);
  const refreshKey = `holidays.lastRefresh.${CACHE_VERSION}.${cacheKey}`;
  const cached = await db.holidays.where('cacheKey').equals(cacheKey).sortBy('startDate');
  const refreshedAt = Number(readStored(refreshKey)) || 0;
  if (cached.length > 0 && now() - refreshedAt < MAX_AGE_MS) return cached;

  try {
    const entries = await requestHolidays(
      SERVICE_URL,
      'SchoolHolidays',
      region,
      `${year}-01-01`,
      `${year}-12-31`,
    );
    const holidays = entries.map((entry) => toHoliday(entry, `${cacheKey}-${entry.id}`, cacheKey));
    await db.transaction('rw', db.holidays, async () => {
      await db.holidays.where('cacheKey').equals(cacheKey).delete();
      await db.holidays.bulkPut(holidays);
    });
    writeStored(refreshKey, String(now()));
    return holidays.sort(byStart);
  } catch (error) {
    console.warn('fetchHolidaysForYear error:', error);
    return cached;
  }
}

/** The school holidays from one calendar year to another, both included. */
export async function fetchHolidaysOfYears(
  region: Region,
  firstYear: number,
  lastYear: number,
): Promise<Holiday[]> {
  const years = yearsFromTo(firstYear, lastYear);
  const lists = await Promise.all(years.map((year) => fetchHolidaysForYear(region, year)));
  return eachOnce(lists.flat());
}

/** As `fetchHolidaysOfYears`, but only what is stored on the device, however old. */
export async function readStoredHolidays(
  region: Region,
  firstYear: number,
  lastYear: number,
): Promise<Holiday[]> {
  if (regionNeedsSubdivision(region)) return [];
  const cacheKeys = yearsFromTo(firstYear, lastYear).map((year) => holidayCacheKey(region, year));
  return eachOnce(await db.holidays.where('cacheKey').anyOf(cacheKeys).toArray());
}

/** The public holidays of this calendar year and the next, by start. */
export async function fetchUpcomingPublicHolidays(region: Region): Promise<Holiday[]> {
  if (regionNeedsSubdivision(region)) return [];

  const year = new Date(now()).getFullYear();
  const cacheKey = `holidays.public.${region.subdivision ?? region.country}:${year}`;
  const cached = readPublicHolidays(cacheKey);
  if (cached?.version === CACHE_VERSION && now() - cached.at < MAX_AGE_MS) return cached.list;

  try {
    const [from, to] = [`${year}-01-01`, `${year + 1}-12-31`];
    const entries = await requestHolidays(SERVICE_URL, 'PublicHolidays', region, from, to);
    const list = entries
      .filter(({ regionalScope }) => regionalScope !== 'Local')
      .map((entry) => toHoliday(entry, `public-${entry.id}`, cacheKey))
      .sort(byStart);
    writeStoredJson(cacheKey, {
      version: CACHE_VERSION,
      at: now(),
      list,
    } satisfies PublicHolidayCache);
    return list;
  } catch (error) {
    console.warn('fetchUpcomingPublicHolidays error:', error);
    return cached?.list ?? [];
  }
}

/** A German region without holidays today, so that the demo data shows a school day. */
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

function readPublicHolidays(cacheKey: string): PublicHolidayCache | null {
  const stored = readStoredJson(cacheKey) as Partial<PublicHolidayCache> | null;
  return typeof stored?.at === 'number' && Array.isArray(stored.list)
    ? { version: stored.version, at: stored.at, list: stored.list }
    : null;
}

function byStart(a: Holiday, b: Holiday): number {
  return a.startDate.localeCompare(b.startDate);
}

function holidayCacheKey(region: Region, year: number): string {
  return `${region.subdivision ?? region.country}:${year}`;
}

function yearsFromTo(firstYear: number, lastYear: number): number[] {
  return Array.from({ length: lastYear - firstYear + 1 }, (_, index) => firstYear + index);
}

/** Removes duplicates, as holidays over New Year are in the lists of both years; sorts by start. */
function eachOnce(holidays: Holiday[]): Holiday[] {
  const byRange = new Map<string, Holiday>();
  for (const holiday of holidays) {
    byRange.set(`${holiday.startDate}|${holiday.endDate}|${holiday.name}`, holiday);
  }
  return [...byRange.values()].sort(byStart);
}
