import { useActiveSchoolYear } from '#/data/hooks/useActiveSchoolYear.ts';
import { useAppStore } from '#/data/store/store.ts';
import { subjectPath } from '../rules/subjectPath.ts';

/** Leads from a subject's average to its page, which shows the same half-year. */
export function useSubjectPath(): (subjectId: string) => string {
  const isUpperSchool = useActiveSchoolYear()?.oberstufe === true;
  const activeTerm = useAppStore((state) => state.activeTerm);
  return (subjectId) => subjectPath(subjectId, isUpperSchool ? activeTerm : undefined);
}
