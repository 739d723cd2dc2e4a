import { dayOffsetFromToday, formatDate, formatDurationMs } from '#/data/base/dates.ts';
import type { Grade } from '#/data/model/records.ts';

/** Such as Dienstag, 03. März 2026. */
export function formatGradeDetailDate(date: number): string {
  return formatDate(date, { weekday: 'long', day: '2-digit', month: 'long', year: 'numeric' });
}

/** 20 s, 45 min, 2 h or 1 h 5 min. */
export function formatStudyDuration(durationMs: number): string {
  if (durationMs < 60_000) return `${Math.max(1, Math.round(durationMs / 1000))} s`;
  return formatDurationMs(durationMs);
}

/** Whether the test was written, or will be today, and only its result is missing. */
export function awaitsResult({ isPending, date }: Pick<Grade, 'isPending' | 'date'>): boolean {
  return isPending === true && dayOffsetFromToday(date) <= 0;
}
