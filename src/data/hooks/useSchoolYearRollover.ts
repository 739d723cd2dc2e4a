import { useEffect, useState } from 'react';
import { useShallow } from 'zustand/react/shallow';
import { isoLocal } from '../base/dates.ts';
import { takeAnswer } from '../base/takeAnswer.ts';
import { regionNeedsSubdivision } from '../calendar/holidays.ts';
import { fetchHolidaysForYear } from '../services/holidayService.ts';
import { useAppStore } from '../store/store.ts';
import { hasSurelyBegun, hasYearFor, pendingNewSchoolYearStart } from '../years/schoolYears.ts';
import { useToday } from './useToday.ts';

interface DueYear {
  startYear: number;
  /** False while the holidays are unknown, and it may still be in them. */
  hasSurelyBegun: boolean;
}

/** The school year that has begun and that the pupil must create, else null. */
export function useSchoolYearRollover(): DueYear | null {
  const isOnboarded = useAppStore((state) => state.settings?.onboarded ?? false);
  // `useShallow`, since every change of the settings creates a new object for the same region.
  const region = useAppStore(useShallow((state) => state.settings?.region));
  const schoolFinished = useAppStore((state) => state.schoolFinished);
  const schoolYears = useAppStore((state) => state.schoolYears);
  const loginKnown = useAppStore((state) => state.loginKnown);
  const today = useToday();
  const [due, setDue] = useState<DueYear | null>(null);

  useEffect(() => {
    async function check() {
      if (!loginKnown || !isOnboarded || schoolFinished) return null;
      if (!region || regionNeedsSubdivision(region)) return null;
      const date = new Date(today);
      const holidays = await fetchHolidaysForYear(region, date.getFullYear());
      const day = isoLocal(date);
      const startYear = pendingNewSchoolYearStart(schoolFinished, day, holidays, schoolYears);
      if (startYear === null) return null;
      await syncOfDay(today);
      return { startYear, hasSurelyBegun: hasSurelyBegun(day, holidays) };
    }

    return takeAnswer(check(), setDue, (error) => {
      console.warn('useSchoolYearRollover error:', error);
      setDue(null);
    });
  }, [isOnboarded, loginKnown, region, schoolFinished, schoolYears, today]);

  // The new-year wizard is open while this hook returns a year. It must close as soon as that year
  // exists, even if `due` is not updated yet.
  return due && !schoolFinished && !hasYearFor(schoolYears, due.startYear) ? due : null;
}

/**
 * Waits until this device has synchronised on that day, or has failed to: another device may have
 * begun the new school year already.
 */
async function syncOfDay(today: number): Promise<void> {
  await useAppStore.getState().startAutoSync();
  const { lastSyncedAt, syncStatus, pullFromCloud } = useAppStore.getState();
  if (syncStatus !== 'error' && (lastSyncedAt ?? 0) < today) await pullFromCloud(true);
}
