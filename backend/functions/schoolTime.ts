/** Pupils live in this zone, whatever the server's own is. */
export const SCHOOL_ZONE = 'Europe/Berlin';

// Swedish writes days as YYYY-MM-DD.
const DAY = new Intl.DateTimeFormat('sv-SE', { timeZone: SCHOOL_ZONE });

/** The day of a moment, as YYYY-MM-DD. */
export function schoolDayOf(time: number): string {
  return DAY.format(time);
}

/** The moment at which a day (YYYY-MM-DD) begins, in epoch milliseconds. */
export function schoolMidnight(day: string): number {
  const inSummer = Date.parse(`${day}T00:00:00+02:00`);
  return schoolDayOf(inSummer) === day ? inSummer : Date.parse(`${day}T00:00:00+01:00`);
}
