import type { AppData } from '#/data/store/core/types.ts';
import { activeScheduleSource, buildSchedulePayload } from './schedulePayloadService.ts';
import { publishMySchedule, unpublishMySchedule } from './scheduleShareService.ts';

const BURST_PAUSE_MS = 500;

let timer: ReturnType<typeof setTimeout> | undefined;
let lastRun = Promise.resolve();

/** Updates the friends' copy once, after the last write of a burst. */
export function republishScheduleSoon(getState: () => AppData): void {
  clearTimeout(timer);
  timer = setTimeout(() => {
    // In turn, so that a slow upload cannot land after the withdrawal that followed it.
    lastRun = lastRun.then(() => republishScheduleIfShared(getState()));
  }, BURST_PAUSE_MS);
}

/** With sharing off it withdraws the copy, each time: an earlier withdrawal may have failed. */
export async function republishScheduleIfShared(state: AppData): Promise<void> {
  if (!state.authUser || !state.settings) return;
  const source = activeScheduleSource(state);
  try {
    if (!state.settings.shareScheduleWithFriends) await unpublishMySchedule();
    else if (source) await publishMySchedule(await buildSchedulePayload(source));
  } catch (error) {
    console.warn('republishScheduleIfShared failed:', error);
  }
}
