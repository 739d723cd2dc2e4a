import type { SchoolYear } from '#/data/records.ts';
import { useAppStore } from '#/data/store/store.ts';

export function useActiveSchoolYear(): SchoolYear | undefined {
  return useAppStore((state) =>
    state.schoolYears.find(({ id }) => id === state.activeSchoolYearId),
  );
}
