import { now } from '../base/clock.ts';
import { isoLocal } from '../base/dates.ts';
import type { Country, Holiday, Region } from '../model/records.ts';

interface Subdivision {
  /** Such as DE-BY or AT-9. */
  code: string;
  name: string;
}

export const COUNTRIES: { code: Country; name: string }[] = [
  { code: 'DE', name: 'Deutschland' },
  { code: 'AT', name: 'Österreich' },
  { code: 'CH', name: 'Schweiz' },
];

const SUBDIVISIONS_DE: Subdivision[] = [
  { code: 'DE-BW', name: 'Baden-Württemberg' },
  { code: 'DE-BY', name: 'Bayern' },
  { code: 'DE-BE', name: 'Berlin' },
  { code: 'DE-BB', name: 'Brandenburg' },
  { code: 'DE-HB', name: 'Bremen' },
  { code: 'DE-HH', name: 'Hamburg' },
  { code: 'DE-HE', name: 'Hessen' },
  { code: 'DE-MV', name: 'Mecklenburg-Vorpommern' },
  { code: 'DE-NI', name: 'Niedersachsen' },
  { code: 'DE-NW', name: 'Nordrhein-Westfalen' },
  { code: 'DE-RP', name: 'Rheinland-Pfalz' },
  { code: 'DE-SL', name: 'Saarland' },
  { code: 'DE-SN', name: 'Sachsen' },
  { code: 'DE-ST', name: 'Sachsen-Anhalt' },
  { code: 'DE-SH', name: 'Schleswig-Holstein' },
  { code: 'DE-TH', name: 'Thüringen' },
];

const SUBDIVISIONS_AT: Subdivision[] = [
  { code: 'AT-1', name: 'Burgenland' },
  { code: 'AT-2', name: 'Kärnten' },
  { code: 'AT-3', name: 'Niederösterreich' },
  { code: 'AT-4', name: 'Oberösterreich' },
  { code: 'AT-5', name: 'Salzburg' },
  { code: 'AT-6', name: 'Steiermark' },
  { code: 'AT-7', name: 'Tirol' },
  { code: 'AT-8', name: 'Vorarlberg' },
  { code: 'AT-9', name: 'Wien' },
];

/** Where a school can be. Switzerland counts as one, since its holidays are not known by canton. */
export const SCHOOL_REGIONS: Subdivision[] = [
  ...SUBDIVISIONS_DE,
  ...SUBDIVISIONS_AT,
  { code: 'CH', name: 'Schweiz' },
];

/** For pupils who choose Switzerland. */
export const NO_SWISS_HOLIDAYS =
  'Die Schweizer Ferien kennt pultino nicht: Dein Stundenplan läuft auch dann weiter.';

export function subdivisionsForCountry(country: string): Subdivision[] {
  if (country === 'DE') return SUBDIVISIONS_DE;
  return country === 'AT' ? SUBDIVISIONS_AT : [];
}

/** The region of a school; if its state is unknown, the pupil's former region, or else Germany. */
export function regionOfSchool(subdivision: string | null | undefined, before?: Region): Region {
  if (!subdivision) return before ?? { country: 'DE' };
  const country = subdivision.slice(0, 2) as Country;
  return country === subdivision ? { country } : { country, subdivision };
}

/** Whether the holidays depend on a state that the pupil has not named yet. */
export function regionNeedsSubdivision(region: Region | null | undefined): boolean {
  return Boolean(
    region && !region.subdivision && subdivisionsForCountry(region.country).length > 0,
  );
}

/** The ids of public holidays begin with this; they are in one list with the school holidays. */
export const PUBLIC_HOLIDAY_PREFIX = 'public-';

export function isPublicHoliday({ id }: Holiday): boolean {
  return id.startsWith(PUBLIC_HOLIDAY_PREFIX);
}

export function schoolHolidaysOf(holidays: Holiday[]): Holiday[] {
  return holidays.filter((holiday) => !isPublicHoliday(holiday));
}

/** Whether there is no school on the date because of school holidays or a public holiday. */
export function isHoliday(date: Date, holidays: Holiday[]): boolean {
  const day = isoLocal(date);
  return holidays.some(({ startDate, endDate }) => startDate <= day && day <= endDate);
}

/** The school holidays that include the date, else the next ones. Expects a list sorted by start. */
export function getNextHoliday(holidays: Holiday[], date = new Date(now())): Holiday | null {
  const day = isoLocal(date);
  return schoolHolidaysOf(holidays).find(({ endDate }) => day <= endDate) ?? null;
}

/**
 * A German state that has school on a day, found from a list of all holidays on that day. Bavaria
 * if there is no such state.
 */
export function subdivisionWithSchool(holidays: { subdivisions?: { code: string }[] }[]): string {
  const states = holidays.map(({ subdivisions }) => subdivisions ?? []);
  const isNationwide = states.some((codes) => codes.length === 0);
  if (isNationwide) return 'DE-BY';

  const onHoliday = new Set(states.flat().map(({ code }) => code));
  const candidates = ['DE-BY', ...SUBDIVISIONS_DE.map(({ code }) => code)];
  return candidates.find((code) => !onHoliday.has(code)) ?? 'DE-BY';
}
