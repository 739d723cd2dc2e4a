import type { SupabaseClient } from '@supabase/supabase-js';
import { errorAnswer, type FunctionContext } from './context.ts';

const BUCKETS = ['avatars', 'photos', 'social-photos'];

/** Deletes the caller's files, then the user, and with it every row. */
export async function handle(
  _request: Request,
  { userId, admin }: FunctionContext,
): Promise<Response> {
  if (!userId) return errorAnswer(401, 'Nicht angemeldet.');
  for (const bucket of BUCKETS) await emptyFolder(admin, bucket, userId);
  const { error } = await admin.auth.admin.deleteUser(userId);
  // Gone already when the answer to an earlier call was lost.
  if (error && error.code !== 'user_not_found') throw error;
  return Response.json({ ok: true });
}

async function emptyFolder(admin: SupabaseClient, bucket: string, folder: string): Promise<void> {
  const files = admin.storage.from(bucket);
  while (true) {
    const { data, error } = await files.list(folder, { limit: 1000 });
    if (error) throw error;
    if (data.length === 0) return;
    const { error: refused } = await files.remove(data.map(({ name }) => `${folder}/${name}`));
    if (refused) throw refused;
  }
}
