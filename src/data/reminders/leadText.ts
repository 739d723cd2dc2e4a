import {
  calendarDaysBetween,
  dayKeyToMs,
  formatClockMinutes,
  HOUR_MS,
  minuteOfDay,
} from '../base/dates.ts';
import type { NotificationSettings } from '../model/settings.ts';
import { DEVICE_CLOCK } from './dayClock.ts';
import { moveOutOfQuietHours } from './quietHours.ts';

/** Any day around which the clocks don't change. */
const DUE_DAY = '2026-01-15';

/**
 * When a reminder comes, such as "Am Tag davor, 16:00". Its hours are counted from a minute of the
 * due day.
 */
export function leadText(
  hours: number,
  quietHours: NotificationSettings['quietHours'],
  dueMinute = 0,
): string {
  const dueAt = DEVICE_CLOCK.at(DUE_DAY, dueMinute);
  const shownAt = moveOutOfQuietHours(dueAt - hours * HOUR_MS, quietHours);
  const days = calendarDaysBetween(dayKeyToMs(DUE_DAY), shownAt);
  // Long quiet hours can move the reminder beyond the due day.
  const day = ['Am Tag danach', 'Am selben Tag', 'Am Tag davor'][days + 1] ?? `${days} Tage davor`;
  return `${day}, ${formatClockMinutes(minuteOfDay(new Date(shownAt)))}`;
}
