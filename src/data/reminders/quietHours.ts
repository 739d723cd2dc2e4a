import { DAY_MINUTES, timeToMinutes } from '../base/dates.ts';
import type { NotificationSettings } from '../model/settings.ts';
import { type DayClock, DEVICE_CLOCK } from './dayClock.ts';

type QuietHours = NotificationSettings['quietHours'];

/** The time itself, or the end of the quiet hours if it is within them. */
export function moveOutOfQuietHours(time: number, quietHours: QuietHours, clock?: DayClock) {
  return quietPeriodAt(time, quietHours, clock)?.end ?? time;
}

/** The quiet hours around a moment; the end is the first moment after them. */
export function quietPeriodAt(
  time: number,
  { enabled, from, to }: QuietHours,
  clock: DayClock = DEVICE_CLOCK,
): { start: number; end: number } | null {
  if (!enabled) return null;
  const day = clock.dayOf(time);
  const [first, last] = [from, to].map(timeToMinutes);
  const length = first <= last ? last - first : last - first + DAY_MINUTES;
  // Quiet hours may run across midnight, so those that began yesterday are checked too.
  for (const minute of [first - DAY_MINUTES, first]) {
    const [start, end] = [minute, minute + length].map((edge) => clock.at(day, edge));
    if (start <= time && time < end) return { start, end };
  }
  return null;
}
