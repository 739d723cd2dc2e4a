import { now } from '#/data/base/clock.ts';
import { parseHexColor } from '#/data/base/colors.ts';
import { openBackend, type TableRow } from '#/data/clients/backend.ts';
import { backendFailureText } from '#/data/clients/connectionFailure.ts';
import { knownFeatureFlags } from '#/data/services/featureFlagService.ts';
import { NO_BACKEND_MESSAGE, type SignedIn, signedIn } from '#/data/services/signedInService.ts';
import type { LearningPresence } from './friendActivity.ts';

type Answer<Data> = PromiseLike<{ data: Data | null }>;

const isoNow = () => new Date(now()).toISOString();

/** Shows friends that the pupil is studying. Like `clearLearningPresence`, it never fails. */
export async function shareLearningPresence(
  session: Omit<LearningPresence, 'userId' | 'lastSeenAt'>,
): Promise<void> {
  if (!knownFeatureFlags().learningPresence) return;
  await quietly('shareLearningPresence', ({ backend, userId }) =>
    backend
      .from('learning_presence')
      .upsert({
        user_id: userId,
        subject: session.subject ?? null,
        subject_color: session.subjectColor ?? null,
        mode: session.mode,
        started_at: new Date(session.startedAt).toISOString(),
        last_seen_at: isoNow(),
      })
      .throwOnError(),
  );
}

export async function clearLearningPresence(): Promise<void> {
  await quietly('clearLearningPresence', ({ backend, userId }) =>
    backend.from('learning_presence').delete().eq('user_id', userId).throwOnError(),
  );
}

export async function fetchFriendsLearningPresence(userIds: string[]): Promise<LearningPresence[]> {
  if (userIds.length === 0 || !knownFeatureFlags().learningPresence) return [];
  const rows = await quietly('fetchFriendsLearningPresence', ({ backend }) =>
    backend
      .from('learning_presence')
      .select('user_id, subject, subject_color, mode, started_at, last_seen_at')
      .in('user_id', userIds)
      .throwOnError(),
  );
  return rows?.map(toLearningPresence) ?? [];
}

/**
 * The friends with notifications switched on and a device that takes them; null when nobody is
 * signed in or the request failed.
 */
export async function fetchNudgeableFriendIds(): Promise<Set<string> | null> {
  if (!knownFeatureFlags().nudge) return new Set();
  const rows = await quietly('fetchNudgeableFriendIds', ({ backend }) =>
    backend.rpc('friends_with_push').throwOnError(),
  );
  return rows && new Set(rows.flatMap((row) => row.user_id ?? []));
}

/** `delivered` is the number of the friend's devices that have received the nudge. */
export async function sendNudge(toUserId: string, message = ''): Promise<{ delivered: number }> {
  const backend = await openBackend();
  if (!backend) throw new Error(NO_BACKEND_MESSAGE);
  if (!knownFeatureFlags().nudge) {
    throw new Error('Anstupsen ist gerade vorübergehend deaktiviert.');
  }

  const body = { toUserId, message: message.trim() || undefined };
  const { data, error, response } = await backend.functions.invoke('nudge', { body });
  if (!error) return { delivered: Number(data?.delivered ?? 0) };
  const refusal = await response?.json().catch(() => null);
  throw new Error(refusal?.error || backendFailureText(error));
}

/** Null when nobody is signed in or the request failed. */
async function quietly<Data>(
  name: string,
  request: (account: SignedIn) => Answer<Data>,
): Promise<Data | null> {
  try {
    const account = await signedIn();
    return account && (await request(account)).data;
  } catch (error) {
    console.warn(`${name} error:`, error);
    return null;
  }
}

function toLearningPresence(row: TableRow<'learning_presence'>): LearningPresence {
  return {
    userId: row.user_id,
    subject: row.subject ?? undefined,
    // Checked, because this text comes from another pupil and ends up in a style.
    subjectColor: parseHexColor(row.subject_color ?? '') ?? undefined,
    mode: row.mode === 'pomodoro' || row.mode === 'timer' ? row.mode : 'stopwatch',
    startedAt: Date.parse(row.started_at ?? ''),
    lastSeenAt: Date.parse(row.last_seen_at ?? ''),
  };
}
