import { triggerGoogleTasksSync } from './googleTasksModule.ts';

const GOOGLE_TASKS_INTERVAL_MS = 300_000;
const GOOGLE_TASKS_DEBOUNCE_MS = 3000;

let interval: ReturnType<typeof setInterval> | undefined;
let debounce: ReturnType<typeof setTimeout> | undefined;

/** Does nothing without a connection, which most pupils don't have. */
export function scheduleGoogleTasksSync(): void {
  if (interval === undefined) return;
  clearTimeout(debounce);
  debounce = setTimeout(triggerGoogleTasksSync, GOOGLE_TASKS_DEBOUNCE_MS);
}

/** Syncs at once and then regularly, unless it does so already. */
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
