import { useEffect } from 'react';
import { upperTermLabel } from '../model/schoolConstants.ts';
import { useAppStore } from '../store/store.ts';
import { isLookingBack } from '../years/runningSchool.ts';
import { presentSchoolYear } from '../years/schoolYears.ts';
import { useActiveSchoolYear } from './useActiveSchoolYear.ts';

export interface LookBack {
  kind: 'year' | 'half-year';
  /** What the device shows, such as "2026/27" or "12/2". */
  shown: string;
  /** The pupil's present year or half-year. */
  present: string;
}

/** Null unless the device shows another school year than the present, or an earlier half-year. */
export function useLookBack(): LookBack | null {
  const shownYear = useActiveSchoolYear();
  const presentYear = useAppStore((state) => presentSchoolYear(state.schoolYears));
  const activeTerm = useAppStore((state) => state.activeTerm);
  const presentTerm = useAppStore((state) => state.presentTerm);
  if (!shownYear || !presentYear) return null;
  if (shownYear.id !== presentYear.id) {
    return { kind: 'year', shown: shownYear.name, present: presentYear.name };
  }
  if (activeTerm >= presentTerm) return null;
  const [shown, present] = [activeTerm, presentTerm].map((term) =>
    upperTermLabel(term, presentYear),
  );
  return { kind: 'half-year', shown, present };
}

/** Before a new year is set up, shows the present year, whose subjects the new one takes over. */
export function useEndOfLookBack(isNewYearDue: boolean): void {
  const isAway = useAppStore(isLookingBack);
  useEffect(() => {
    if (isNewYearDue && isAway) void useAppStore.getState().returnToPresent();
  }, [isNewYearDue, isAway]);
}
