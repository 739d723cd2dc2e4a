import { createQueue } from '#/data/base/inOrder.ts';
import type { AppData } from '#/data/store/core/types.ts';
import { buildSchedulePayload, presentTimetableSource } from './schedulePayloadService.ts';
import { publishMySchedule, unpublishMySchedule } from './scheduleShareService.ts';

const BURST_PAUSE_MS = 500;
const RETRY_PAUSE_MS = 60_000;

/** Runs uploads and withdrawals in order: a slow upload must not undo a later withdrawal. */
const inTurn = createQueue();
let timer: ReturnType<typeof setTimeout> | undefined;

/** Updates the friends' copy of the timetable, but only after the last of several quick changes. */
export function republishTimetableSoon(getState: () => AppData, pauseMs = BURST_PAUSE_MS): void {
  clearTimeout(timer);
  timer = setTimeout(
    () =>
      inTurn(async () => {
        const isDone = await republishScheduleIfShared(getState());
        if (!isDone) republishTimetableSoon(getState, RETRY_PAUSE_MS);
      }),
    pauseMs,
  );
}

/**
 * Publishes the timetable for friends, or withdraws it if sharing is off or the pupil has left
 * school. The withdrawal is repeated at every call, because an earlier one may have failed. Returns
 * false if this one has failed.
 */
export async function republishScheduleIfShared(state: AppData): Promise<boolean> {
  if (!state.authUser || !state.settings) return true;
  const source = presentTimetableSource(state);
  const isShared = state.settings.shareScheduleWithFriends && !state.schoolFinished;
  try {
    if (!isShared) await unpublishMySchedule();
    else if (source) await publishMySchedule(await buildSchedulePayload(source));
  } catch (error) {
    console.warn('republishScheduleIfShared failed:', error);
    return Boolean(isShared);
  }
  return true;
}
