import type { SupabaseClient } from '@supabase/supabase-js';
import * as v from 'valibot';
import { errorAnswer, type FunctionContext } from './context.ts';

const BUCKETS = ['avatars', 'photos', 'social-photos'];

const Order = v.object({ userId: v.pipe(v.string(), v.uuid()) });

/** Deletes the caller, or the pupil whom an operator names. */
export async function handle(
  request: Request,
  { userId, isOperator, admin }: FunctionContext,
): Promise<Response> {
  if (isOperator) {
    const order = v.safeParse(Order, await request.json().catch(() => null));
    if (!order.success) return errorAnswer(400, 'Die Anfrage war unvollständig.');
    return deleteUser(admin, order.output.userId);
  }
  return userId ? deleteUser(admin, userId) : errorAnswer(401, 'Nicht angemeldet.');
}

/** Deletes the user's files, then the account. The database then deletes the user's rows. */
async function deleteUser(admin: SupabaseClient, userId: string): Promise<Response> {
  for (const bucket of BUCKETS) await emptyFolder(admin, bucket, userId);
  const { error } = await admin.auth.admin.deleteUser(userId);
  // The user is already deleted when the response to an earlier call was lost.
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
