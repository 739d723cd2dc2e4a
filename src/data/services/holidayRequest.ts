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

/** The holidays of a region; without a state, those of the whole country. */
export async function requestHolidays(
  ...request: Parameters<typeof requestEntries>
): Promise<ServiceHoliday[]> {
  const [, , { subdivision }] = request;
  const entries = await requestEntries(...request);
  return subdivision ? entries : entries.filter(({ subdivisions }) => !subdivisions?.length);
}

/** The entries of a region; without a state, these include the holidays of every single state. */
export async function requestEntries(
  serviceUrl: string,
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
  const response = await fetch(`${serviceUrl.replace(/\/$/, '')}/${operation}?${query}`, {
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
 * Leaves out separate holidays, such as those of the islands of Schleswig-Holstein and of the
 * vocational schools of Mecklenburg-Vorpommern.
 */
function isForMostPupils({ tags, groups }: ServiceHoliday): boolean {
  if (tags?.includes('Exception')) return false;
  const codes = groups?.map(({ code }) => code) ?? [];
  return codes.includes('DE-MV-ABS') || !codes.some((code) => code.startsWith('DE-MV-'));
}

export function toHoliday(entry: ServiceHoliday, id: string, cacheKey: string): Holiday {
  const names = entry.name ?? [];
  const german = names.find(({ language }) => language.toUpperCase() === 'DE') ?? names[0];
  const { startDate, endDate } = entry;
  return { id, cacheKey, name: german?.text ?? 'Ferien', startDate, endDate };
}
