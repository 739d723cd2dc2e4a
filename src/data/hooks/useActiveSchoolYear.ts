import type { SchoolPeriod, SchoolYear } from '../model/records.ts';
import { useAppStore } from '../store/store.ts';

export function useActiveSchoolYear(): SchoolYear | undefined {
  return useAppStore((state) =>
    state.schoolYears.find(({ id }) => id === state.activeSchoolYearId),
  );
}

export function useActiveSchoolPeriod(): SchoolPeriod | undefined {
  return useAppStore((state) =>
    state.schoolPeriods.find(({ id }) => id === state.activeSchoolPeriodId),
  );
}
