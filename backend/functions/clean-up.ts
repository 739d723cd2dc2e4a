import type { SupabaseClient } from '@supabase/supabase-js';
import { errorAnswer, type FunctionContext } from './context.ts';
import { forEachFolder, listFolder } from './folders.ts';
import { mailOperator } from './operatorMail.ts';
import { readPages } from './readRows.ts';
import { tidyAvatars } from './tidyAvatars.ts';

const DAY_MS = 24 * 60 * 60 * 1000;
const BUCKET = 'social-photos';
/** More would make the address of the request too long. */
const IDS_IN_QUERY = 100;

/** The name of a step. */
const OPERATOR_MAIL = 'schools';

const KEPT_ROWS = [
  { table: 'schedule_shares', since: 'expires_at', days: 1 },
  { table: 'google_tasks_oauth_state', since: 'created_at', days: 1 },
  { table: 'daily_counts', since: 'day', days: 1 },
  { table: 'app_events', since: 'created_at', days: 90 },
];

/** Throws if anything was left undone. */
type Step = (admin: SupabaseClient, now: number, context: FunctionContext) => Promise<void>;

const STEPS: Record<string, Step> = {
  ...Object.fromEntries(
    KEPT_ROWS.map(({ table, since, days }) => [table, deleteOld(table, since, days)]),
  ),
  [OPERATOR_MAIL]: tellOperator,
  'social-photos': (admin, now) =>
    forEachFolder(admin, BUCKET, (userId) => removeStrayPhotos(admin, userId, now - DAY_MS)),
  photos: (admin) => forEachFolder(admin, 'photos', (id) => removeDeletedPhotos(admin, id)),
  avatars: (admin, now) => tidyAvatars(admin, now - DAY_MS),
};

/**
 * The daily job: deletes expired data, feed photos older than a day that belong to no post, and the files
 * of deleted photos, tidies the profile pictures, and mails reports and new schools to the operator. A step that fails
 * stops no other. `clean_up_steps` tells operators how each one ended.
 */
export async function handle(_request: Request, context: FunctionContext): Promise<Response> {
  const { isService, admin } = context;
  if (!isService) return errorAnswer(401, 'Nicht angemeldet.');
  const now = Date.now();
  let ok = true;
  for (const [step, run] of Object.entries(STEPS)) {
    const failure = await run(admin, now, context).then(
      () => null,
      (error: Error) => error.message,
    );
    if (failure !== null) {
      console.error(`The clean-up of ${step} failed:`, failure);
      ok = false;
    }
    const done = failure === null && { done_at: new Date(now).toISOString() };
    await admin
      .from('clean_up_steps')
      .upsert({ step, failure, ...done })
      .throwOnError();
  }
  return Response.json({ ok }, { status: ok ? 200 : 500 });
}

async function tellOperator(admin: SupabaseClient, now: number, context: FunctionContext) {
  const { data: last } = await admin
    .from('clean_up_steps')
    .select('done_at')
    .eq('step', OPERATOR_MAIL)
    .maybeSingle()
    .throwOnError();
  await mailOperator(context, last?.done_at ?? new Date(now - DAY_MS).toISOString());
}

function deleteOld(table: string, since: string, days: number): Step {
  return async (admin, now) => {
    const limit = new Date(now - days * DAY_MS).toISOString();
    await admin.from(table).delete().lt(since, limit).throwOnError();
  };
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
  const stray = (await listFolder(admin, BUCKET, userId))
    .filter(({ created_at }) => created_at && Date.parse(created_at) < before)
    .map(({ name }) => `${userId}/${name}`)
    .filter((path) => !carried.has(path));
  if (stray.length === 0) return;

  const { error } = await admin.storage.from(BUCKET).remove(stray);
  if (error) throw error;
}

/**
 * Earlier versions of the app leave the file of a photo that is deleted without a network. Looks up
 * only what still has a file, since a script can add deletions without end.
 */
async function removeDeletedPhotos(admin: SupabaseClient, userId: string) {
  const files = await listFolder(admin, 'photos', userId);
  const ids = files.flatMap(({ name }) => /^([\w-]+)\.jpg$/.exec(name)?.[1] ?? []);
  for (let first = 0; first < ids.length; first += IDS_IN_QUERY) {
    const { data: deletions } = await admin
      .from('sync_tombstones')
      .select('row_id')
      .match({ user_id: userId, table_name: 'photos' })
      .in('row_id', ids.slice(first, first + IDS_IN_QUERY))
      .throwOnError();
    for (const { row_id } of deletions) await removeDeletedPhoto(admin, userId, row_id);
  }
}

async function removeDeletedPhoto(admin: SupabaseClient, userId: string, id: string) {
  const path = `${userId}/${id}.jpg`;
  const { data: photos } = await admin
    .from('photos')
    .select('id')
    .eq('user_id', userId)
    .eq('data->storagePath', JSON.stringify(path))
    .limit(1)
    .throwOnError();
  if (photos.length > 0) return;
  const { error } = await admin.storage.from('photos').remove([path]);
  if (error) throw error;
}
