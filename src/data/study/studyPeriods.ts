import { now } from '../base/clock.ts';
import { dayStartMs, dayStartPlus, isoLocal, startOfWeek } from '../base/dates.ts';

/** `year` means the current school year. */
export type StudyPeriod = 'today' | 'week' | 'month' | 'year';

/** YYYY-MM-DD days; the end is not included. */
interface DayKeyRange {
  startKey: string;
  endKey: string;
}

const SEPTEMBER = 8;

export function studyDayKey(time: number): string {
  return isoLocal(time);
}

export function weekStartMonday(time: number): number {
  return startOfWeek(time).getTime();
}

function monthStartMs(time: number): number {
  return dayStartMs(new Date(time).setDate(1));
}

/** The last 1 September, so that friends in all states compare the same days. */
export function schoolYearStartMs(time: number): number {
  const date = new Date(time);
  const year = date.getFullYear() - (date.getMonth() < SEPTEMBER ? 1 : 0);
  return new Date(year, SEPTEMBER, 1).getTime();
}

export function studyPeriodStart(period: StudyPeriod, time = now()): number {
  switch (period) {
    case 'today':
      return dayStartMs(time);
    case 'week':
      return weekStartMonday(time);
    case 'month':
      return monthStartMs(time);
    case 'year':
      return schoolYearStartMs(time);
  }
}

/** From the period's first day up to and including today. */
export function studyPeriodRange(period: StudyPeriod, time = now()): DayKeyRange {
  return {
    startKey: studyDayKey(studyPeriodStart(period, time)),
    endKey: studyDayKey(dayStartPlus(time, 1)),
  };
}
