import { useMemo } from 'react';
import { useRegionHolidays } from '#/data/hooks/useRegionHolidays.ts';
import { useToday } from '#/data/hooks/useToday.ts';
import { useWeekResolver } from '#/data/hooks/useWeekResolver.ts';
import type { Subject } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import type { LessonCalendar } from './entryDates.ts';

export interface EntryContext extends Required<LessonCalendar> {
  subjects: Subject[];
  /** Today's midnight, because the parser only needs to know the day. */
  now: Date;
}

/** What the parser needs beside a text. Returns the same object until one of its parts changes. */
export function useEntryContext(): EntryContext {
  const subjects = useAppStore((state) => state.subjects);
  const lessons = useAppStore((state) => state.lessons);
  const lessonChanges = useAppStore((state) => state.lessonChanges);
  const allYearAbsences = useAppStore((state) => state.allYearAbsences);
  const holidays = useRegionHolidays();
  const resolveWeek = useWeekResolver();
  const today = useToday();
  return useMemo(
    () => ({
      subjects,
      lessons,
      lessonChanges,
      allYearAbsences,
      holidays,
      resolveWeek,
      now: new Date(today),
    }),
    [subjects, lessons, lessonChanges, allYearAbsences, holidays, resolveWeek, today],
  );
}
