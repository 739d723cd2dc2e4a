import { createNotifier } from '../base/createNotifier.ts';
import { mayHaveSession } from '../clients/backend.ts';
import type { AiQuota } from '../model/aiQuota.ts';
import { signedIn } from './signedInService.ts';

export type AiQuotaState =
  | { status: 'ready'; quota: AiQuota; userId: string }
  | { status: 'loading' | 'anon' | 'error'; quota: null };

let state: AiQuotaState = { status: 'loading', quota: null };
const notifier = createNotifier();
export const subscribeAiQuota = notifier.subscribe;
let refreshCount = 0;
let isLoading = false;

export function knownAiQuota(): AiQuotaState {
  return state;
}

/** Never fails. The known quota is shown until the response arrives. */
export async function refreshAiQuota(): Promise<void> {
  const refresh = ++refreshCount;
  const fresh = await fetchAiQuota().catch((error): AiQuotaState => {
    console.warn('refreshAiQuota error:', error);
    return { status: 'error', quota: null };
  });
  if (refresh !== refreshCount) return;
  state = fresh;
  notifier.notify();
}

/** Refreshes the quota, with a single request when several screens call this together. */
export function loadAiQuotaOnce(): void {
  if (isLoading) return;
  isLoading = true;
  void refreshAiQuota().then(() => {
    isLoading = false;
  });
}

async function fetchAiQuota(): Promise<AiQuotaState> {
  // Without an account, the backend client is not downloaded just to read the quota.
  const account = mayHaveSession() ? await signedIn() : null;
  if (!account) return { status: 'anon', quota: null };

  const { data } = await account.backend.rpc('get_my_ai_quota');
  const row = data?.[0];
  if (!row) return { status: 'error', quota: null };
  return {
    status: 'ready',
    userId: account.userId,
    quota: {
      source: row.source,
      limit: row.limit_count,
      used: row.used,
      remaining: row.remaining,
      resetsAt: row.resets_at ?? undefined,
      expiresAt: row.expires_at ?? undefined,
    },
  };
}
