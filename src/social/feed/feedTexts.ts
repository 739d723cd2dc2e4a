import { now } from '#/data/base/clock.ts';
import { formatDurationMs, MINUTE_MS } from '#/data/base/dates.ts';

/** Each unit is rounded from the one before it, so 59 min 30 s is "vor 1 Std". */
export function formatTimeAgo(time: number, reference = now()): string {
  const seconds = Math.round((reference - time) / 1000);
  if (seconds < 60) return 'gerade eben';
  const minutes = Math.round(seconds / 60);
  if (minutes < 60) return `vor ${minutes} Min`;
  const hours = Math.round(minutes / 60);
  if (hours < 24) return `vor ${hours} Std`;
  const days = Math.round(hours / 24);
  if (days === 1) return 'gestern';
  if (days < 7) return `vor ${days} Tagen`;
  const weeks = Math.round(days / 7);
  return weeks === 1 ? 'vor 1 Woche' : `vor ${weeks} Wochen`;
}

export function formatStudyMinutes(minutes: number): string {
  return formatDurationMs(minutes * MINUTE_MS);
}
