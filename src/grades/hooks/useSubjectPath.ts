import { useActiveSchoolYear } from '#/data/hooks/useActiveSchoolYear.ts';
import { useAppStore } from '#/data/store/store.ts';
import { subjectPath } from '../rules/subjectPath.ts';

/** Returns the path of a subject's page, in the upper school with the active half-year. */
export function useSubjectPath(): (subjectId: string) => string {
  const isUpperSchool = useActiveSchoolYear()?.oberstufe === true;
  const activeTerm = useAppStore((state) => state.activeTerm);
  return (subjectId) => subjectPath(subjectId, isUpperSchool ? activeTerm : undefined);
}
