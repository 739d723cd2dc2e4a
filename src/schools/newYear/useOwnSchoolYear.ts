import type { SchoolYear } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { presentSchoolYear } from '#/data/years/schoolYears.ts';

/** Not one that is just looked up. */
export function useOwnSchoolYear(): SchoolYear | undefined {
  return useAppStore((state) => presentSchoolYear(state.schoolYears));
}
