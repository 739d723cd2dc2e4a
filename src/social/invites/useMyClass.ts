import { useEffect, useState } from 'react';
import { takeAnswer } from '#/data/base/takeAnswer.ts';
import { fetchMyKlasseForPeriod } from '#/data/services/groupService.ts';
import type { AppData } from '#/data/store/core/types.ts';
import { useAppStore } from '#/data/store/store.ts';
import { schoolIdForPeriod } from '#/data/years/schoolPeriods.ts';

/** The name of the pupil's class in the active period: null without one, undefined while loading. */
export function useMyClassName(): string | null | undefined {
  const periodId = useAppStore((state) => (state.authUser ? state.activeSchoolPeriodId : null));
  const [name, setName] = useState<string | null>();

  useEffect(() => {
    if (!periodId) return;
    const reading = fetchMyKlasseForPeriod(periodId).catch(() => null);
    return takeAnswer(reading, (myClass) => setName(myClass?.name ?? null));
  }, [periodId]);

  return periodId ? name : null;
}

export function activeSchoolId(state: AppData): string | null {
  return schoolIdForPeriod(
    state.schoolPeriods.find(({ id }) => id === state.activeSchoolPeriodId),
    state.schoolYears.find(({ id }) => id === state.activeSchoolYearId),
  );
}
