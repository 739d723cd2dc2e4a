import { createQueue } from '#/data/base/inOrder.ts';
import type { FocusTimerState } from '#/data/device/focusTimerState.ts';
import { deleteWhileLeaving } from '#/data/services/leavingPageService.ts';
import type { AppData } from '#/data/store/core/types.ts';
import { clearLearningPresence, shareLearningPresence } from '#/social/presence/presenceService.ts';
import type { FocusTarget } from './focusTarget.ts';

const PRESENCE_HEARTBEAT_MS = 30_000;

/** Sends changes one after another, so that a quick pause does not overtake the start. */
const inTurn = createQueue();
/** Identifies the status that friends see; empty while none is shared. */
let presenceSessionKey = '';
let presenceHeartbeatTimer: ReturnType<typeof setInterval> | undefined;

/** While the timer runs, friends see the pupil studying, if the pupil's settings allow it. */
export function syncLearningStatusShare(
  { running, sessionStart, subjectId, mode }: FocusTimerState,
  { subject }: FocusTarget,
  { authUser, settings }: AppData,
): void {
  if (!authUser || !settings?.shareLearningStatusWithFriends || !running || sessionStart === null) {
    if (stopSharing()) void inTurn(clearLearningPresence);
    return;
  }

  const key = [authUser.id, sessionStart, subjectId, mode].join('|');
  if (key === presenceSessionKey) return;
  presenceSessionKey = key;
  const status = { subject: subject?.name, subjectColor: subject?.color, mode };
  const share = () =>
    void inTurn(() => shareLearningPresence({ ...status, startedAt: sessionStart }));
  share();
  // Repeated, since the first request may have failed, or another tab may have withdrawn the status
  // when it was closed.
  clearInterval(presenceHeartbeatTimer);
  presenceHeartbeatTimer = setInterval(share, PRESENCE_HEARTBEAT_MS);
}

/** For a page that is closing. */
export function withdrawLearningStatusNow(): void {
  if (!stopSharing()) return;
  deleteWhileLeaving((userId) => `learning_presence?user_id=eq.${userId}`).catch((error) =>
    console.warn('clearLearningPresence error:', error),
  );
}

/** Returns whether something was shared. */
function stopSharing(): boolean {
  const wasSharing = presenceSessionKey !== '';
  clearInterval(presenceHeartbeatTimer);
  presenceHeartbeatTimer = undefined;
  presenceSessionKey = '';
  return wasSharing;
}
