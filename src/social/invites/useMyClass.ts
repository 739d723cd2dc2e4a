import { useEffect, useState } from 'react';
import { takeAnswer } from '#/data/base/takeAnswer.ts';
import type { GroupMembership } from '#/data/services/groupService.ts';
import { loadMemberships } from '#/data/services/knownMembershipsService.ts';
import type { AppData } from '#/data/store/core/types.ts';
import { useAppStore } from '#/data/store/store.ts';
import { schoolIdForPeriod } from '#/data/years/schoolPeriods.ts';
import { useIsOnline } from '#/shell/hooks/useIsOnline.ts';

/** The pupil's class in the active period: null without one, undefined until it is known. */
export function useMyClass(): GroupMembership | null | undefined {
  const userId = useAppStore((state) => state.authUser?.id);
  const periodId = useAppStore((state) => state.activeSchoolPeriodId);
  const [myClass, setMyClass] = useState<GroupMembership | null>();
  const isOnline = useIsOnline();

  // biome-ignore lint/correctness/useExhaustiveDependencies: a failed request is repeated when the device is online again
  useEffect(() => {
    if (!userId || !periodId) return;
    return takeAnswer(loadMemberships(userId, periodId), (memberships) => {
      if (memberships) setMyClass(memberships.find(({ kind }) => kind === 'klasse') ?? null);
    });
  }, [userId, periodId, isOnline]);

  return userId && periodId ? myClass : null;
}

export function activeSchoolId(state: AppData): string | null {
  return schoolIdForPeriod(
    state.schoolPeriods.find(({ id }) => id === state.activeSchoolPeriodId),
    state.schoolYears.find(({ id }) => id === state.activeSchoolYearId),
  );
}
