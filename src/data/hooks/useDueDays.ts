import { useMemo, useSyncExternalStore } from 'react';
import { now } from '../base/clock.ts';
import { startOfToday, timeToMinutes } from '../base/dates.ts';
import type { DayResolver } from '../calendar/dayResolution.ts';
import { createDueDays, type DueDayOf } from '../calendar/dueDays.ts';
import { followClock } from '../device/dayChanges.ts';
import { useDayResolver } from './useDayResolver.ts';

/** Renders again only when the day changes or one of today's lessons has ended. */
export function useDueDays(): DueDayOf {
  const resolveDay = useDayResolver();
  const since = useSyncExternalStore(followClock, () => latestLessonEnd(resolveDay));
  return useMemo(() => createDueDays(resolveDay, new Date(since)), [resolveDay, since]);
}

/** Today's midnight before the first lesson has ended. */
function latestLessonEnd(resolveDay: DayResolver): number {
  const today = startOfToday();
  const ends = resolveDay(today).heldLessons.map(({ end }) =>
    new Date(today).setHours(0, timeToMinutes(end)),
  );
  return Math.max(today, ...ends.filter((end) => end <= now()));
}
