const DAYS_AHEAD = 21;
const WEEKDAY = new Intl.DateTimeFormat('de-DE', { weekday: 'long', timeZone: 'UTC' });

/** Today and the next days, such as "Montag 2026-10-05", because models miscalculate weekdays. */
export function calendarFrom(today: string): string[] {
  return Array.from({ length: DAYS_AHEAD }, (_, offset) => {
    const day = daysAfter(today, offset);
    return `${WEEKDAY.format(new Date(day))} ${day}`;
  });
}

/** Both days are YYYY-MM-DD. */
export function daysAfter(day: string, count: number): string {
  const date = new Date(day);
  date.setUTCDate(date.getUTCDate() + count);
  return date.toISOString().slice(0, 10);
}
