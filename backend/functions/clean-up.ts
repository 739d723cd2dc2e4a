import type { SupabaseClient } from '@supabase/supabase-js';
import { errorAnswer, type FunctionContext } from './context.ts';
import { mailOperator } from './operatorMail.ts';
import { tidyAvatars } from './tidyAvatars.ts';

const DAY_MS = 24 * 60 * 60 * 1000;
/** The file service refuses more at a time. */
const FILES_IN_REMOVAL = 1000;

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
  'social-photos': (admin) => removeUnusedFiles(admin, 'social-photos'),
  photos: (admin) => removeUnusedFiles(admin, 'photos'),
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

async function removeUnusedFiles(admin: SupabaseClient, bucket: string) {
  const { data: paths } = await admin.rpc('files_to_tidy', { p_bucket: bucket }).throwOnError();
  for (let first = 0; first < paths.length; first += FILES_IN_REMOVAL) {
    const group = paths.slice(first, first + FILES_IN_REMOVAL);
    const { error } = await admin.storage.from(bucket).remove(group);
    if (error) throw error;
  }
}
