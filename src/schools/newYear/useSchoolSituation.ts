import { useEffect, useState } from 'react';
import { takeAnswer } from '#/data/base/takeAnswer.ts';
import { useActiveSchoolPeriod } from '#/data/hooks/useActiveSchoolYear.ts';
import { fetchMyKlasseForPeriod } from '#/data/services/groupService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { schoolIdForPeriod } from '#/data/years/schoolPeriods.ts';
import { useOwnSchoolYear } from './useOwnSchoolYear.ts';

/** The pupil's school and class before the new year. */
interface SchoolSituation {
  isSignedIn: boolean;
  schoolId: string | null;
  /** "a" in class 10a, empty in class 10; null without a class, undefined while it is being read. */
  previousLetter: string | null | undefined;
}

export function useSchoolSituation(): SchoolSituation {
  const userId = useAppStore((state) => state.authUser?.id);
  const year = useOwnSchoolYear();
  const period = useActiveSchoolPeriod();
  const periodId = period?.id;
  const [previousLetter, setPreviousLetter] = useState<string | null>();

  useEffect(() => {
    setPreviousLetter(userId && periodId ? undefined : null);
    if (!userId || !periodId) return;
    return takeAnswer(
      fetchMyKlasseForPeriod(periodId),
      (myClass) => setPreviousLetter(myClass && (myClass.letter ?? '')),
      (error) => {
        console.warn('fetchMyKlasseForPeriod error:', error);
        setPreviousLetter(null);
      },
    );
  }, [userId, periodId]);

  return {
    isSignedIn: userId !== undefined,
    schoolId: schoolIdForPeriod(period, year),
    previousLetter,
  };
}
