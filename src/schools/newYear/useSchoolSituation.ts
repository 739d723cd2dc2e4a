import { useEffect, useState } from 'react';
import { useActiveSchoolYear } from '#/data/hooks/useActiveSchoolYear.ts';
import { fetchMyKlasseForPeriod } from '#/data/services/groupService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { schoolIdForPeriod } from '#/data/years/schoolPeriods.ts';
import { classLetterFromLevel } from '#/data/years/schoolSetup.ts';
import type { SchoolSituation } from './yearRequest.ts';

export function useSchoolSituation(): SchoolSituation {
  const userId = useAppStore((state) => state.authUser?.id);
  const year = useActiveSchoolYear();
  const period = useAppStore(({ schoolPeriods, activeSchoolPeriodId }) =>
    schoolPeriods.find(({ id }) => id === activeSchoolPeriodId),
  );
  const periodId = period?.id;
  const [previousLetter, setPreviousLetter] = useState<string | null>(null);

  useEffect(() => {
    setPreviousLetter(null);
    if (!userId || !periodId) return;
    let isCurrent = true;
    fetchMyKlasseForPeriod(periodId).then(
      (klasse) => isCurrent && setPreviousLetter(klasse && classLetterFromLevel(klasse.name)),
      (error) => console.warn('fetchMyKlasseForPeriod error:', error),
    );
    return () => {
      isCurrent = false;
    };
  }, [userId, periodId]);

  return {
    isSignedIn: userId !== undefined,
    schoolId: schoolIdForPeriod(period, year),
    previousLetter,
  };
}
