import { mayHaveSession } from '#/data/clients/backend.ts';
import { signedIn } from '#/data/services/signedInService.ts';
import type { AiFeatureStats } from './aiUsage.ts';

/** Never rejects; `status` tells why there are no rows. */
export async function fetchAiFeatureStats(): Promise<AiFeatureStats> {
  try {
    const account = mayHaveSession() ? await signedIn() : null;
    if (!account) return { status: 'anon', rows: null };

    const { data } = await account.backend.rpc('my_ai_feature_stats').throwOnError();
    const rows = (data ?? []).map((row) => ({ ...row, uses: Number(row.uses) }));
    return { status: 'ready', rows };
  } catch (error) {
    console.warn('fetchAiFeatureStats error:', error);
    return { status: 'error', rows: null };
  }
}
