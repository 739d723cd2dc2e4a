import { PUBLIC_HOLIDAY_PREFIX } from '../calendar/holidays.ts';
import type { Holiday, Region } from '../model/records.ts';

// The backend uses this file, too, so it must not use the store, device storage or build settings.

/** Many screens wait for the response, which may never arrive over a bad network. */
const TIMEOUT_MS = 8000;

/** The codes of the holiday service for Austrian states, by ISO code. */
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

/** What the holiday service can be asked for, as named in its URLs. */
export const HOLIDAY_KINDS = ['SchoolHolidays', 'PublicHolidays'] as const;

export type HolidayKind = (typeof HOLIDAY_KINDS)[number];

/** The fields that are read from an entry of the holiday service. */
interface ServiceHoliday {
  id: string;
  /** YYYY-MM-DD, both days included. */
  startDate: string;
  endDate: string;
  name?: { language: string; text: string }[];
  /** The states that have this holiday; empty or missing for the whole country. */
  subdivisions?: { code: string }[];
  regionalScope?: string;
  /** The kinds of school that have this holiday; empty or missing for all. */
  groups?: { code: string }[];
  tags?: string[];
}

/** Such as DE-BY:2026 for school holidays, and public-DE-BY:2026 for public holidays. */
export function holidayCacheKey(
  kind: HolidayKind,
  { country, subdivision }: Region,
  year: number,
): string {
  const prefix = kind === 'PublicHolidays' ? PUBLIC_HOLIDAY_PREFIX : '';
  return `${prefix}${subdivision ?? country}:${year}`;
}

/** The holidays of a region in a calendar year; without a state, those of the whole country. */
export async function requestHolidays(
  serviceUrl: string,
  kind: HolidayKind,
  region: Region,
  year: number,
): Promise<Holiday[]> {
  const entries = await requestEntries(serviceUrl, kind, region, `${year}-01-01`, `${year}-12-31`);
  const cacheKey = holidayCacheKey(kind, region, year);
  return entries
    .filter(({ subdivisions }) => region.subdivision || !subdivisions?.length)
    .filter(({ regionalScope }) => kind === 'SchoolHolidays' || regionalScope !== 'Local')
    .map((entry) => toHoliday(entry, cacheKey));
}

/** The entries of a region; without a state, these include the holidays of every single state. */
export async function requestEntries(
  serviceUrl: string,
  kind: HolidayKind,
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
  const response = await fetch(`${serviceUrl.replace(/\/$/, '')}/${kind}?${query}`, {
    signal: AbortSignal.timeout(TIMEOUT_MS),
  });
  if (!response.ok) throw new Error(`${kind}: status ${response.status}`);

  const entries: Partial<ServiceHoliday>[] = await response.json();
  return entries
    .filter((entry): entry is ServiceHoliday =>
      Boolean(entry.id && entry.startDate && entry.endDate),
    )
    .filter(isForMostPupils);
}

/**
 * False for holidays of a few pupils, such as those on the islands of Schleswig-Holstein or at the
 * vocational schools of Mecklenburg-Vorpommern. DE-MV-ABS are the general schools there.
 */
function isForMostPupils({ tags, groups }: ServiceHoliday): boolean {
  if (tags?.includes('Exception')) return false;
  const codes = groups?.map(({ code }) => code) ?? [];
  return codes.includes('DE-MV-ABS') || !codes.some((code) => code.startsWith('DE-MV-'));
}

function toHoliday(entry: ServiceHoliday, cacheKey: string): Holiday {
  const id = `${cacheKey}-${entry.id}`;
  const names = entry.name ?? [];
  const german = names.find(({ language }) => language.toUpperCase() === 'DE') ?? names[0];
  const { startDate, endDate } = entry;
  return { id, cacheKey, name: german?.text ?? 'Ferien', startDate, endDate };
}
