import { dayStartMs } from '../base/dates.ts';
import type { OverlaidLesson } from '../calendar/dayTimeline.ts';
import { useDayResolver } from './useDayResolver.ts';

/** The lessons that the pupil has on the date, with the day's changes. */
export function useTaughtLessons(date: Date): OverlaidLesson[] {
  return useDayResolver()(dayStartMs(date)).heldLessons;
}
