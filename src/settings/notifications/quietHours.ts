import { addDays, minuteOfDay, timeToMinutes } from '#/data/base/dates.ts';
import type { NotificationSettings } from '#/data/model/settings.ts';

type QuietHours = NotificationSettings['quietHours'];

/** The hours may run across midnight. */
function isInQuietHours(time: number, quietHours: QuietHours): boolean {
  if (!quietHours.enabled) return false;
  const from = timeToMinutes(quietHours.from);
  const to = timeToMinutes(quietHours.to);
  const minute = minuteOfDay(new Date(time));
  return from <= to ? from <= minute && minute < to : from <= minute || minute < to;
}

/** The time itself, or the end of the quiet hours that it lies in. */
export function moveOutOfQuietHours(time: number, quietHours: QuietHours): number {
  if (!isInQuietHours(time, quietHours)) return time;
  const endOn = (day: Date) => day.setHours(0, timeToMinutes(quietHours.to), 0, 0);
  const end = endOn(new Date(time));
  return end > time ? end : endOn(addDays(new Date(time), 1));
}
