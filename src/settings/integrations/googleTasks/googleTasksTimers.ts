import { getGoogleTasksConnection, triggerGoogleTasksSync } from './googleTasksModule.ts';

const GOOGLE_TASKS_INTERVAL_MS = 300_000;
const GOOGLE_TASKS_DEBOUNCE_MS = 3000;

let interval: ReturnType<typeof setInterval> | undefined;
let debounce: ReturnType<typeof setTimeout> | undefined;
let stopCount = 0;

export function scheduleGoogleTasksSync(): void {
  clearTimeout(debounce);
  debounce = setTimeout(triggerGoogleTasksSync, GOOGLE_TASKS_DEBOUNCE_MS);
}

export async function followGoogleTasksIfConnected(): Promise<void> {
  const stopsBefore = stopCount;
  if ((await getGoogleTasksConnection()) && stopCount === stopsBefore) startGoogleTasksInterval();
}

/** Syncs at once and then regularly, unless it does so already. */
export function startGoogleTasksInterval(): void {
  if (interval !== undefined) return;
  interval = setInterval(triggerGoogleTasksSync, GOOGLE_TASKS_INTERVAL_MS);
  void triggerGoogleTasksSync();
}

export function stopGoogleTasksTimers(): void {
  stopCount++;
  clearInterval(interval);
  clearTimeout(debounce);
  interval = undefined;
}
