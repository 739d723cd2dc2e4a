import type { SchoolYear } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { presentSchoolYear } from '#/data/years/schoolYears.ts';

/** The pupil's present school year, also while an earlier one is shown. */
export function useOwnSchoolYear(): SchoolYear | undefined {
  return useAppStore((state) => presentSchoolYear(state.schoolYears));
}
