import { useEffect, useSyncExternalStore } from 'react';
import {
  type AiQuotaState,
  knownAiQuota,
  loadAiQuotaOnce,
  subscribeAiQuota,
} from '../services/aiQuotaService.ts';
import { useAppStore } from '../store/store.ts';

/**
 * Loads the quota if that of the signed-in account is not known yet. Every AI request loads it
 * again.
 */
export function useAiQuota(): AiQuotaState {
  const userId = useAppStore(({ authUser }) => authUser?.id);
  useEffect(() => {
    const known = knownAiQuota();
    if (known.status !== 'ready' || known.userId !== userId) loadAiQuotaOnce();
  }, [userId]);
  return useSyncExternalStore(subscribeAiQuota, knownAiQuota);
}
