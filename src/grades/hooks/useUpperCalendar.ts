import { useMemo } from 'react';
import type { TermQuestion } from '#/data/calendar/upperTerms.ts';
import { useRegionHolidays } from '#/data/hooks/useRegionHolidays.ts';
import { useSubjectYear } from '#/data/hooks/useSubjectYear.ts';
import type { Subject } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';

/** What decides about the half-years of the subject's year; null outside the upper school. */
export function useUpperCalendar(subject: Subject): TermQuestion | null {
  const year = useSubjectYear(subject);
  const subdivision = useAppStore((state) => state.settings?.region.subdivision);
  const holidays = useRegionHolidays();
  const startDate = year?.oberstufe ? year.startDate : null;
  return useMemo(
    () => (startDate === null ? null : { subdivision, startDate, holidays }),
    [subdivision, startDate, holidays],
  );
}
