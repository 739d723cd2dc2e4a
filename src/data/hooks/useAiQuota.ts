import { useEffect, useSyncExternalStore } from 'react';
import {
  type AiQuotaState,
  knownAiQuota,
  loadAiQuotaOnce,
  subscribeAiQuota,
} from '../services/aiQuotaService.ts';

/** Screens that show the quota load it until it is known; every AI request loads it again. */
export function useAiQuota(): AiQuotaState {
  useEffect(() => {
    if (knownAiQuota().status !== 'ready') loadAiQuotaOnce();
  }, []);
  return useSyncExternalStore(subscribeAiQuota, knownAiQuota);
}
