import { useEffect, useState } from 'react';
import { useShallow } from 'zustand/react/shallow';
import { isoLocal } from '../base/dates.ts';
import { takeAnswer } from '../base/takeAnswer.ts';
import { regionNeedsSubdivision } from '../calendar/holidays.ts';
import { fetchHolidaysForYear } from '../services/holidayService.ts';
import { useAppStore } from '../store/store.ts';
import { hasYearFor, pendingNewSchoolYearStart } from '../years/schoolYears.ts';
import { useEndOfLookBack } from './useLookBack.ts';
import { useToday } from './useToday.ts';

/** The start year of a school year that has begun and that the pupil must create, else null. */
export function useSchoolYearRollover(): number | null {
  const isOnboarded = useAppStore((state) => state.settings?.onboarded ?? false);
  // `useShallow`, since every change of the settings creates a new object for the same region.
  const region = useAppStore(useShallow((state) => state.settings?.region));
  const schoolFinished = useAppStore((state) => state.schoolFinished);
  const schoolYears = useAppStore((state) => state.schoolYears);
  const today = useToday();
  const [startYear, setStartYear] = useState<number | null>(null);

  useEffect(() => {
    async function check() {
      if (!isOnboarded || schoolFinished || !region || regionNeedsSubdivision(region)) return null;
      const date = new Date(today);
      const holidays = await fetchHolidaysForYear(region, date.getFullYear());
      return pendingNewSchoolYearStart(schoolFinished, isoLocal(date), holidays, schoolYears);
    }

    return takeAnswer(check(), setStartYear, (error) => {
      console.warn('useSchoolYearRollover error:', error);
      setStartYear(null);
    });
  }, [isOnboarded, region, schoolFinished, schoolYears, today]);

  // The new-year wizard is open while this hook returns a year. It must close as soon as that year
  // exists, even if `startYear` is not updated yet.
  const pending = startYear === null || hasYearFor(schoolYears, startYear) ? null : startYear;
  useEndOfLookBack(pending !== null);
  return pending;
}
