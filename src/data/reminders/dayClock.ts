import { dayKeyToMs, isoLocal } from '../base/dates.ts';

/** Clock times where the pupil is. The device knows them; the backend runs in another zone. */
export interface DayClock {
  /** The day of a moment, as YYYY-MM-DD. */
  dayOf(time: number): string;
  /** The moment at a minute of the day, which may lie in the days around it. */
  at(day: string, minute: number): number;
}

export const DEVICE_CLOCK: DayClock = {
  dayOf: (time) => isoLocal(new Date(time)),
  at: (day, minute) => new Date(dayKeyToMs(day)).setHours(0, minute),
};
