import { dayKeyToMs, isoLocal } from '../base/dates.ts';

/** Clock times in the pupil's time zone; the backend runs in another one. */
export interface DayClock {
  /** The day of a moment, as YYYY-MM-DD. */
  dayOf(time: number): string;
  /** The moment at a minute of the day; a minute below 0 or above 1439 is on another day. */
  at(day: string, minute: number): number;
}

export const DEVICE_CLOCK: DayClock = {
  dayOf: isoLocal,
  at: (day, minute) => new Date(dayKeyToMs(day)).setHours(0, minute),
};
