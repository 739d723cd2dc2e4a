import { now } from '#/data/base/clock.ts';
import { DAY_MS } from '#/data/base/dates.ts';

const SNOOZE_DAYS = [30, 60, 120, 240];

/** When the prompt to join a class returns. Each snooze is longer, and the fifth lasts forever. */
export function classPromptSnoozeUntil(snoozeCount: number, time = now()): number {
  const days = SNOOZE_DAYS[snoozeCount];
  return days ? time + days * DAY_MS : Number.MAX_SAFE_INTEGER;
}
