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

const SERVICE_URL = import.meta.env.VITE_HOLIDAY_SERVICE_URL ?? '';
const MAX_AGE_MS = 30 * 86_400_000;
/** The demo and the stored holidays wait for the answer, which a bad network may never bring. */
const TIMEOUT_MS = 8000;

/** Raised when lists that are cached have turned out wrong: they are fetched anew. */
const CACHE_VERSION = 2;

/** The service has its own codes for the states of Austria. */
const SERVICE_CODES: Record<string, string | undefined> = {
  'AT-1': 'AT-BL',
  'AT-2': 'AT-KÄ',
  'AT-3': 'AT-NÖ',
  'AT-4': 'AT-OÖ',
  'AT-5': 'AT-SB',
  'AT-6': 'AT-SM',
  'AT-7': 'AT-TI',
  'AT-8': 'AT-VA',
  'AT-9': 'AT-WI',
};

/** What the app reads of an entry of the holiday service. */
interface ServiceHoliday {
  id: string;
  /** YYYY-MM-DD, both days included. */
  startDate: string;
  endDate: string;
  name?: { language: string; text: string }[];
  /** Empty or missing for the whole country. */
  subdivisions?: { code: string }[];
  regionalScope?: string;
  /** The kinds of school that it is for; empty or missing for all. */
  groups?: { code: string }[];
  tags?: string[];
}

interface PublicHolidayCache {
  version?: number;
  at: number;
  list: Holiday[];
}

/** The school holidays of a calendar year, by start. Without a network: those known so far. */
export async function fetchHolidaysForYear(region: Region, year: number): Promise<Holiday[]> {
  if (regionNeedsSubdivision(region)) return [];

  const cacheKey = holidayCacheKey(region, year);
  const refreshKey = `holidays.lastRefresh.${CACHE_VERSION}.${cacheKey}`;
  const cached = await db.holidays.where('cacheKey').equals(cacheKey).sortBy('startDate');
  const refreshedAt = Number(readStored(refreshKey)) || 0;
  if (cached.length > 0 && now() - refreshedAt < MAX_AGE_MS) return cached;

  try {
    const entries = await requestHolidays(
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

/** What the device holds of `fetchHolidaysOfYears`, however old; never waits for the network. */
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
export async function fetchUpcomingPublicHolidays(
  region: Region,
  date = new Date(now()),
): Promise<Holiday[]> {
  if (regionNeedsSubdivision(region)) return [];

  const year = date.getFullYear();
  const cacheKey = `holidays.public.${region.subdivision ?? region.country}:${year}`;
  const cached = readPublicHolidays(cacheKey);
  if (cached?.version === CACHE_VERSION && now() - cached.at < MAX_AGE_MS) return cached.list;

  try {
    const [from, to] = [`${year}-01-01`, `${year + 1}-12-31`];
    const entries = await requestHolidays('PublicHolidays', region, from, to);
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

/** A German region that has school on the day, so that the demo data shows a school day. */
export async function pickDemoRegion(date = new Date(now())): Promise<Region> {
  const day = isoLocal(date);
  try {
    const holidays = await requestHolidays('SchoolHolidays', { country: 'DE' }, day, day);
    return { country: 'DE', subdivision: subdivisionWithSchool(holidays) };
  } catch (error) {
    console.warn('pickDemoRegion error:', error);
    return { country: 'DE', subdivision: 'DE-BY' };
  }
}

async function requestHolidays(
  operation: 'SchoolHolidays' | 'PublicHolidays',
  region: Region,
  validFrom: string,
  validTo: string,
): Promise<ServiceHoliday[]> {
  const { subdivision } = region;
  const query = new URLSearchParams({
    countryIsoCode: region.country,
    ...(subdivision && { subdivisionCode: SERVICE_CODES[subdivision] ?? subdivision }),
    validFrom,
    validTo,
    languageIsoCode: 'DE',
  });
  const response = await fetch(`${SERVICE_URL}/${operation}?${query}`, {
    signal: AbortSignal.timeout(TIMEOUT_MS),
  });
  if (!response.ok) throw new Error(`${operation}: status ${response.status}`);

  const entries: Partial<ServiceHoliday>[] = await response.json();
  return entries
    .filter((entry): entry is ServiceHoliday =>
      Boolean(entry.id && entry.startDate && entry.endDate),
    )
    .filter(isForMostPupils);
}

/**
 * The islands of Schleswig-Holstein have holidays of their own, and so have the vocational schools
 * of Mecklenburg-Vorpommern.
 */
function isForMostPupils({ tags, groups }: ServiceHoliday): boolean {
  if (tags?.includes('Exception')) return false;
  const codes = groups?.map(({ code }) => code) ?? [];
  return codes.includes('DE-MV-ABS') || !codes.some((code) => code.startsWith('DE-MV-'));
}

function toHoliday(entry: ServiceHoliday, id: string, cacheKey: string): Holiday {
  const names = entry.name ?? [];
  const german = names.find(({ language }) => language.toUpperCase() === 'DE') ?? names[0];
  const { startDate, endDate } = entry;
  return { id, cacheKey, name: german?.text ?? 'Ferien', startDate, endDate };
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

/** By start. The holidays over New Year are in the lists of both years. */
function eachOnce(holidays: Holiday[]): Holiday[] {
  const byRange = new Map<string, Holiday>();
  for (const holiday of holidays) {
    byRange.set(`${holiday.startDate}|${holiday.endDate}|${holiday.name}`, holiday);
  }
  return [...byRange.values()].sort(byStart);
}
