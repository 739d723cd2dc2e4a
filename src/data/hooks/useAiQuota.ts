import { useEffect, useSyncExternalStore } from 'react';
import {
  type AiQuotaState,
  knownAiQuota,
  loadAiQuotaOnce,
  subscribeAiQuota,
} from '../services/aiQuotaService.ts';

/** The quota is loaded by the first screen that shows it, and after every AI request. */
export function useAiQuota(): AiQuotaState {
  useEffect(() => {
    if (knownAiQuota().status !== 'ready') loadAiQuotaOnce();
  }, []);
  return useSyncExternalStore(subscribeAiQuota, knownAiQuota);
}
