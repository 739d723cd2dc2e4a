import type { SchoolYear, Subject } from '../model/records.ts';
import { useAppStore } from '../store/store.ts';

/** The subject's own school year, else the active one. */
export function useSubjectYear(subject: Subject): SchoolYear | undefined {
  return useAppStore((state) => {
    const yearId = subject.schoolYearId ?? state.activeSchoolYearId;
    return state.schoolYears.find(({ id }) => id === yearId);
  });
}
