import { useMemo } from 'react';
import type { Absence } from '../model/records.ts';
import { inActiveTerm } from '../model/terms.ts';
import { useAppStore } from '../store/store.ts';
import { useActiveSchoolYear } from './useActiveSchoolYear.ts';

/**
 * The absences of the half-year shown or, outside the upper school, of the whole year. The store's
 * `absences` also contain those of other half-years that are not excused yet.
 */
export function useTermAbsences(): Absence[] {
  const absences = useAppStore((state) => state.absences);
  const term = useAppStore((state) => state.activeTerm);
  const year = useActiveSchoolYear() ?? null;
  return useMemo(
    () => absences.filter((absence) => inActiveTerm(absence, year, term)),
    [absences, year, term],
  );
}
