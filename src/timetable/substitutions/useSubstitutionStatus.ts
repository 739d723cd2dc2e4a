import { useEffect, useState, useSyncExternalStore } from 'react';
import { useAppStore } from '#/data/store/store.ts';
import {
  cachedSubstitutionStatus,
  fetchSubstitutionStatus,
  listenForSubstitutionStatus,
} from './substitutionService.ts';

/** Whether and how the signed-in pupil gets the substitution plan. All screens share updates. */
export function useSubstitutionStatus() {
  const userId = useAppStore((state) => state.authUser?.id);
  const status = useSyncExternalStore(listenForSubstitutionStatus, () =>
    cachedSubstitutionStatus(userId),
  );
  const [answeredUserId, setAnsweredUserId] = useState<string>();
  const [isRefreshing, setIsRefreshing] = useState(false);

  useEffect(() => {
    if (userId) void fetchSubstitutionStatus(userId).then(() => setAnsweredUserId(userId));
  }, [userId]);

  async function refresh(): Promise<void> {
    if (!userId) return;
    setIsRefreshing(true);
    await fetchSubstitutionStatus(userId, true);
    setIsRefreshing(false);
  }

  const isFirstLoad = userId !== undefined && !status && answeredUserId !== userId;
  return { status, loading: isFirstLoad || isRefreshing, refresh };
}
