import type { SupabaseClient } from '@supabase/supabase-js';
import { errorAnswer, type FunctionContext } from './context.ts';
import { readPages } from './readRows.ts';
import { tidyAvatars } from './tidyAvatars.ts';

const DAY_MS = 24 * 60 * 60 * 1000;
const BUCKET = 'social-photos';
/** If the job handled pupils one after another, it would take longer than a function may run. */
const PUPILS_AT_ONCE = 20;

const KEPT_ROWS = [
  { table: 'schedule_shares', since: 'expires_at', days: 1 },
  { table: 'google_tasks_oauth_state', since: 'created_at', days: 1 },
  { table: 'daily_counts', since: 'day', days: 1 },
  { table: 'app_events', since: 'created_at', days: 90 },
];

/**
 * The daily job: deletes expired data, and feed photos older than a day that belong to no post, admits
 * pupils whose request to join a class nobody has answered, and tidies the profile pictures.
 */
export async function handle(
  _request: Request,
  { isService, admin }: FunctionContext,
): Promise<Response> {
  if (!isService) return errorAnswer(401, 'Nicht angemeldet.');
  const now = Date.now();
  for (const { table, since, days } of KEPT_ROWS) {
    const limit = new Date(now - days * DAY_MS).toISOString();
    await admin.from(table).delete().lt(since, limit).throwOnError();
  }
  // Otherwise, a class whose only member never comes back could stay closed to everybody else.
  await admin.rpc('admit_unanswered').throwOnError();
  const pupils = await listFolder(admin, '');
  for (let first = 0; first < pupils.length; first += PUPILS_AT_ONCE) {
    const group = pupils.slice(first, first + PUPILS_AT_ONCE);
    await Promise.all(group.map(({ name }) => removeStrayPhotos(admin, name, now - DAY_MS)));
  }
  await tidyAvatars(admin, now - DAY_MS);
  return Response.json({ ok: true });
}

async function removeStrayPhotos(admin: SupabaseClient, userId: string, before: number) {
  const posts = await readPages<{ photo_url: string }>((from, to) =>
    admin
      .from('social_posts')
      .select('photo_url')
      .eq('user_id', userId)
      .not('photo_url', 'is', null)
      .order('id')
      .range(from, to),
  );
  // Very old posts contain a public URL that ends in the path.
  const carried = new Set(posts.map(({ photo_url }) => photo_url.split(`/${BUCKET}/`).at(-1)));
  const stray = (await listFolder(admin, userId))
    .filter(({ created_at }) => created_at && Date.parse(created_at) < before)
    .map(({ name }) => `${userId}/${name}`)
    .filter((path) => !carried.has(path));
  if (stray.length === 0) return;

  const { error } = await admin.storage.from(BUCKET).remove(stray);
  if (error) throw error;
}

function listFolder(admin: SupabaseClient, folder: string) {
  return readPages((from, to) =>
    admin.storage.from(BUCKET).list(folder, { limit: to - from + 1, offset: from }),
  );
}
