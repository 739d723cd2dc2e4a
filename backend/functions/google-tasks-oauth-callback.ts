import type { FunctionContext } from './context.ts';
import { GoogleFailure, requestTokens } from './google/googleApi.ts';

const STATE_LIFETIME_MS = 10 * 60_000;
const LOCAL_ORIGIN = /^https?:\/\/(127\.0\.0\.1|([a-z\d-]+\.)*localhost)(:\d+)?$/;
const NOT_GRANTED = 'Der Zugriff wurde nicht erlaubt.';

const EXPIRED_PAGE =
  'Dieser Link gilt nicht mehr. Starte die Verbindung mit Google Tasks in pultino noch einmal.';

/** Google's consent page redirects here: stores the granted access and redirects to the app. */
export async function handle(request: Request, context: FunctionContext): Promise<Response> {
  const url = new URL(request.url);
  const { data: state } = await context.admin
    .from('google_tasks_oauth_state')
    .delete()
    .eq('token', url.searchParams.get('state') ?? '')
    .select('user_id,origin,created_at')
    .maybeSingle()
    .throwOnError();
  const isFresh = state && Date.now() - Date.parse(state.created_at) <= STATE_LIFETIME_MS;
  if (!isFresh || !isOwnOrigin(state.origin, context)) {
    return new Response(EXPIRED_PAGE, { status: 400 });
  }

  const outcome = await connect(state.user_id, url, context).then(
    () => ({ google_tasks: 'connected' }),
    (cause) => ({ google_tasks: 'error', google_tasks_msg: sentenceFor(cause) }),
  );
  if (state.origin === appLink(context)) return Response.redirect(state.origin);
  const query = new URLSearchParams({ section: 'integrations', ...outcome });
  return Response.redirect(`${state.origin}/einstellungen?${query}`);
}

/** Checks the origin, because the client sends it and it could be any address. */
function isOwnOrigin(origin: string, context: FunctionContext): boolean {
  const further = context.google.GOOGLE_APP_ORIGINS?.split(',').map((one) => one.trim()) ?? [];
  const own = [context.appUrl, appLink(context), ...further.filter(Boolean)];
  return own.includes(origin) || LOCAL_ORIGIN.test(origin);
}

function appLink({ google }: FunctionContext): string {
  return `${google.GOOGLE_APP_SCHEME || 'example.pultino.app'}://google-tasks`;
}

async function connect(userId: string, url: URL, { admin, google }: FunctionContext) {
  const code = url.searchParams.get('code');
  if (!code) throw new GoogleFailure(NOT_GRANTED);

  const { scope, ...tokens } = await requestTokens(google, {
    grant_type: 'authorization_code',
    code,
    redirect_uri: google.GOOGLE_REDIRECT_URL || url.origin + url.pathname,
  });
  // On the consent page, the pupil can untick the access to the tasks.
  if (!tokens.refresh_token || !scope?.includes('/auth/tasks'))
    throw new GoogleFailure(NOT_GRANTED);

  const connected_at = new Date().toISOString();
  await admin
    .from('google_tasks_connections')
    .upsert({ user_id: userId, ...tokens, connected_at, last_sync_error: null })
    .throwOnError();
}

function sentenceFor(cause: unknown): string {
  if (cause instanceof GoogleFailure) return cause.message;
  // Logs only the error's name, because its details may contain the tokens.
  console.error('google-tasks-oauth-callback failed:', (cause as Error).name);
  return 'Die Verbindung konnte nicht gespeichert werden.';
}
