import * as v from 'valibot';
import { openBackend } from '#/data/clients/backend.ts';
import { backendFailureText } from '#/data/clients/connectionFailure.ts';
import { APP_ID } from '#/data/device/hosts.ts';
import { isNativeApp } from '#/data/device/platform.ts';
import { signedIn } from '#/data/services/signedInService.ts';
import { functionUrl, randomToken, requireAccount } from '../accountService.ts';

const CLIENT_ID: string = import.meta.env.VITE_GOOGLE_TASKS_CLIENT_ID ?? '';
const GOOGLE_TASKS_SCOPE = 'https://www.googleapis.com/auth/tasks';
const NOT_STARTED = 'Verbindung konnte nicht gestartet werden: ';

const SyncAnswer = v.object({
  connected: v.optional(v.boolean(), true),
  error: v.optional(v.string()),
});

/** What the consent page returns if the pupil agrees. The code can be used once. */
export interface GoogleTasksGrant {
  state: string;
  code: string;
}

export interface GoogleTasksConnection {
  connectedAt: number;
  lastSyncedAt: number | null;
  lastSyncError: string | null;
}

/** The pupil's connection; null when there is none or when it could not be read. */
export async function getGoogleTasksConnection(): Promise<GoogleTasksConnection | null> {
  const account = await signedIn().catch(() => null);
  if (!account) return null;
  const { data } = await account.backend
    .from('google_tasks_connections')
    .select('connected_at, last_synced_at, last_sync_error')
    .eq('user_id', account.userId)
    .maybeSingle();
  if (!data) return null;
  return {
    connectedAt: Date.parse(data.connected_at),
    lastSyncedAt: data.last_synced_at ? Date.parse(data.last_synced_at) : null,
    lastSyncError: data.last_sync_error,
  };
}

/** Opens Google's consent page, from which the backend's callback leads back to the app. */
export async function connectGoogleTasks(): Promise<void> {
  const { backend, userId } = await requireAccount();
  if (!CLIENT_ID) throw new Error(`${NOT_STARTED}Google Tasks ist nicht eingerichtet.`);

  const token = randomToken();
  const { error } = await backend
    .from('google_tasks_oauth_state')
    .insert({ token, user_id: userId, origin: googleTasksReturnOrigin() });
  if (error) throw new Error(NOT_STARTED + backendFailureText(error));

  const query = new URLSearchParams({
    client_id: CLIENT_ID,
    redirect_uri: functionUrl('google-tasks-oauth-callback'),
    response_type: 'code',
    scope: GOOGLE_TASKS_SCOPE,
    access_type: 'offline',
    prompt: 'consent',
    state: token,
  });
  location.assign(`https://accounts.google.com/o/oauth2/v2/auth?${query}`);
}

/** Connects the account that is signed in here, if it has opened the consent page itself. */
export async function finishGoogleTasksConnection(grant: GoogleTasksGrant): Promise<void> {
  const { backend } = await requireAccount();
  const name = 'google-tasks-oauth-callback';
  const { error, response } = await backend.functions.invoke(name, { body: grant });
  if (!error) return;
  const refusal = await response?.json().catch(() => null);
  throw new Error(refusal?.error || backendFailureText(error));
}

export async function disconnectGoogleTasks(): Promise<void> {
  const { backend, userId } = await requireAccount();
  const { error } = await backend.from('google_tasks_connections').delete().eq('user_id', userId);
  if (error) throw new Error('Google Tasks konnte nicht getrennt werden. Versuch es nochmal.');
}

/** Starts a synchronisation on the backend. Never throws. */
export async function triggerGoogleTasksSync(): Promise<v.InferOutput<typeof SyncAnswer>> {
  try {
    const backend = await openBackend();
    if (!backend) return { connected: false };
    const { data, error } = await backend.functions.invoke('google-tasks-sync', { body: {} });
    if (!error) return v.parse(SyncAnswer, data || {});

    const answer = v.parse(SyncAnswer, await error.context.json());
    if (answer.error || !answer.connected) return answer;
    throw error;
  } catch (error) {
    console.warn('triggerGoogleTasksSync error:', error);
    return { connected: true, error: 'Der Abgleich hat nicht geklappt. Bist du online?' };
  }
}

function googleTasksReturnOrigin(): string {
  return isNativeApp() ? `${APP_ID}://google-tasks` : location.origin;
}
