import { mayHaveSession, openBackend } from '#/data/clients/backend.ts';
import type { AiFeatureStats } from './aiUsage.ts';

/** Never fails. */
export async function fetchAiFeatureStats(): Promise<AiFeatureStats> {
  try {
    const backend = mayHaveSession() ? await openBackend() : null;
    const login = await backend?.auth.getSession();
    if (!backend || !login?.data.session) return { status: 'anon', rows: null };

    const { data } = await backend.rpc('my_ai_feature_stats').throwOnError();
    const rows = (data ?? []).map((row) => ({ ...row, uses: Number(row.uses) }));
    return { status: 'ready', rows };
  } catch (error) {
    console.warn('fetchAiFeatureStats error:', error);
    return { status: 'error', rows: null };
  }
}
