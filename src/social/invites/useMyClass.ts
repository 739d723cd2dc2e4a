import { useEffect, useState } from 'react';
import { takeAnswer } from '#/data/base/takeAnswer.ts';
import { loadMemberships } from '#/data/services/knownMembershipsService.ts';
import type { AppData } from '#/data/store/core/types.ts';
import { useAppStore } from '#/data/store/store.ts';
import { schoolIdForPeriod } from '#/data/years/schoolPeriods.ts';
import { useIsOnline } from '#/shell/hooks/useIsOnline.ts';

/**
 * The name of the pupil's class in the active period: null without one, undefined until it is known.
 */
export function useMyClassName(): string | null | undefined {
  const userId = useAppStore((state) => state.authUser?.id);
  const periodId = useAppStore((state) => state.activeSchoolPeriodId);
  const [name, setName] = useState<string | null>();
  const isOnline = useIsOnline();

  // biome-ignore lint/correctness/useExhaustiveDependencies: a failed request is repeated when the device is online again
  useEffect(() => {
    if (!userId || !periodId) return;
    return takeAnswer(loadMemberships(userId, periodId), (memberships) => {
      if (memberships) setName(memberships.find(({ kind }) => kind === 'klasse')?.name ?? null);
    });
  }, [userId, periodId, isOnline]);

  return userId && periodId ? name : null;
}

export function activeSchoolId(state: AppData): string | null {
  return schoolIdForPeriod(
    state.schoolPeriods.find(({ id }) => id === state.activeSchoolPeriodId),
    state.schoolYears.find(({ id }) => id === state.activeSchoolYearId),
  );
}
