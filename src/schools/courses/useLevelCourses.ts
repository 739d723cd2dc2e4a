import { useEffect, useMemo, useState } from 'react';
import { takeAnswer } from '#/data/base/takeAnswer.ts';
import { backendFailureText } from '#/data/clients/connectionFailure.ts';
import { fetchAllGroups, type Group } from '#/data/services/groupService.ts';
import { coursesOfLevel } from './courseFilter.ts';

interface LevelCourses {
  /** Null while they load, empty when that failed. */
  courses: Group[] | null;
  error: string | null;
}

/** The courses that a wizard offers for a school year that does not exist yet. */
export function useLevelCourses(
  schoolId: string,
  cohort: string,
  gradeLevel: number | null,
): LevelCourses {
  const [answer, setAnswer] = useState<{ groups: Group[]; error: string | null } | null>(null);

  useEffect(() => {
    setAnswer(null);
    return takeAnswer(
      fetchAllGroups(schoolId, cohort),
      (groups) => setAnswer({ groups, error: null }),
      (cause) => setAnswer({ groups: [], error: backendFailureText(cause) }),
    );
  }, [schoolId, cohort]);

  return useMemo(
    () => ({
      courses: answer && coursesOfLevel(answer.groups, gradeLevel),
      error: answer?.error ?? null,
    }),
    [answer, gradeLevel],
  );
}
