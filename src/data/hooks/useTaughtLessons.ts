import { useMemo } from 'react';
import { dayStartMs } from '../base/dates.ts';
import {
  applyLessonChanges,
  isCancelledLesson,
  lessonsOnDay,
  type OverlaidLesson,
} from '../calendar/dayTimeline.ts';
import { isHoliday } from '../calendar/holidays.ts';
import { useAppStore } from '../store/store.ts';
import { runningLessons } from '../years/runningSchool.ts';
import { useRegionHolidays } from './useRegionHolidays.ts';
import { useWeekResolver } from './useWeekResolver.ts';

const NO_LESSONS: OverlaidLesson[] = [];

/** The lessons on the date, with the day's changes and without cancelled ones. */
export function useTaughtLessons(date: Date): OverlaidLesson[] {
  const lessons = useAppStore(runningLessons);
  const changes = useAppStore((state) => state.lessonChanges);
  const holidays = useRegionHolidays();
  const weekOf = useWeekResolver();
  const day = dayStartMs(date);
  return useMemo(() => {
    if (isHoliday(new Date(day), holidays)) return NO_LESSONS;
    const ofDay = lessonsOnDay(lessons, new Date(day), weekOf);
    return applyLessonChanges(ofDay, changes, day).filter((lesson) => !isCancelledLesson(lesson));
  }, [lessons, changes, holidays, weekOf, day]);
}
