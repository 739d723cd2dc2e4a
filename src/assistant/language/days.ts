/** From 0 to 6: 0 if today is that weekday. */
export function daysUntilWeekday(weekday: number, now: Date): number {
  return (weekday - now.getDay() + 7) % 7;
}

/** From 1 to 7, because "nächsten Freitag" is never today. */
export function daysUntilNextWeekday(weekday: number, now: Date): number {
  return daysUntilWeekday(weekday, now) || 7;
}

/** From 1 to 7, because "letzten Freitag" is never today. */
export function daysSinceWeekday(weekday: number, now: Date): number {
  return 7 - daysUntilWeekday(weekday, now);
}
