import { useMemo } from 'react';
import type { Absence } from '../model/records.ts';
import { inActiveTerm } from '../model/terms.ts';
import { useAppStore } from '../store/store.ts';
import { useActiveSchoolYear } from './useActiveSchoolYear.ts';

/** The absences that count in the half-year shown: without open excuses of the others. */
export function useTermAbsences(): Absence[] {
  const absences = useAppStore((state) => state.absences);
  const term = useAppStore((state) => state.activeTerm);
  const year = useActiveSchoolYear() ?? null;
  return useMemo(
    () => absences.filter((absence) => inActiveTerm(absence, year, term)),
    [absences, year, term],
  );
}
