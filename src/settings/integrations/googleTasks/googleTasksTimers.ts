import { triggerGoogleTasksSync } from './googleTasksModule.ts';

const GOOGLE_TASKS_INTERVAL_MS = 300_000;
const GOOGLE_TASKS_DEBOUNCE_MS = 3000;

let interval: ReturnType<typeof setInterval> | undefined;
let debounce: ReturnType<typeof setTimeout> | undefined;

/** Synchronises soon after a change, if Google Tasks is connected: only then the interval runs. */
export function scheduleGoogleTasksSync(): void {
  if (interval === undefined) return;
  clearTimeout(debounce);
  debounce = setTimeout(triggerGoogleTasksSync, GOOGLE_TASKS_DEBOUNCE_MS);
}

/** Synchronises at once and then regularly, unless the interval is already running. */
export function startGoogleTasksInterval(): void {
  if (interval !== undefined) return;
  interval = setInterval(triggerGoogleTasksSync, GOOGLE_TASKS_INTERVAL_MS);
  void triggerGoogleTasksSync();
}

export function stopGoogleTasksTimers(): void {
  clearInterval(interval);
  clearTimeout(debounce);
  interval = undefined;
}
