import { dayKeyToMs, isoLocal } from '../base/dates.ts';

/** Clock times in the pupil's time zone, which the backend does not run in. */
export interface DayClock {
  /** The day of a moment, as YYYY-MM-DD. */
  dayOf(time: number): string;
  /** The time at a minute of the day; the minute may also be before or after that day. */
  at(day: string, minute: number): number;
}

export const DEVICE_CLOCK: DayClock = {
  dayOf: isoLocal,
  at: (day, minute) => new Date(dayKeyToMs(day)).setHours(0, minute),
};
