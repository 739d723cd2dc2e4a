import { MINUTE_MS } from '../../src/data/base/dates.ts';
import type { DayClock } from '../../src/data/reminders/dayClock.ts';

/** The time zone of the pupils, which may differ from that of the server. */
export const SCHOOL_ZONE = 'Europe/Berlin';

// The Swedish locale formats days as YYYY-MM-DD.
const DAY = new Intl.DateTimeFormat('sv-SE', { timeZone: SCHOOL_ZONE });
const HOUR = new Intl.DateTimeFormat('sv-SE', { timeZone: SCHOOL_ZONE, hour: '2-digit' });

/** A cache, because the reminders need mostly the same times for thousands of pupils. */
const knownMoments = new Map<string, number>();

export const SCHOOL_CLOCK: DayClock = {
  dayOf: schoolDayOf,
  at(day, minute) {
    const key = `${day} ${minute}`;
    const moment = knownMoments.get(key) ?? momentAt(day, minute);
    knownMoments.set(key, moment);
    return moment;
  },
};

/** The day of a moment, as YYYY-MM-DD. */
export function schoolDayOf(time: number): string {
  return DAY.format(time);
}

/** The moment at which a day (YYYY-MM-DD) begins, in epoch milliseconds. */
export function schoolMidnight(day: string): number {
  return SCHOOL_CLOCK.at(day, 0);
}

function momentAt(day: string, minute: number): number {
  const clock = new Date(Date.parse(day) + minute * MINUTE_MS).toISOString().slice(0, -1);
  const inSummer = Date.parse(`${clock}+02:00`);
  const isSummer = HOUR.format(inSummer) === clock.slice(11, 13);
  return isSummer ? inSummer : Date.parse(`${clock}+01:00`);
}
