import { useEffect, useState } from 'react';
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
    let isCurrent = true;
    void fetchMyKlasseForPeriod(periodId)
      .catch(() => null)
      .then((myClass) => isCurrent && setName(myClass?.name ?? null));
    return () => {
      isCurrent = false;
    };
  }, [periodId]);

  return periodId ? name : null;
}

export function activeSchoolId(state: AppData): string | null {
  return schoolIdForPeriod(
    state.schoolPeriods.find(({ id }) => id === state.activeSchoolPeriodId),
    state.schoolYears.find(({ id }) => id === state.activeSchoolYearId),
  );
}
