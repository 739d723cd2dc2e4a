import type { SchoolYear } from '../model/records.ts';
import { useAppStore } from '../store/store.ts';

export function useActiveSchoolYear(): SchoolYear | undefined {
  return useAppStore((state) =>
    state.schoolYears.find(({ id }) => id === state.activeSchoolYearId),
  );
}
