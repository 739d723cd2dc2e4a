import { listenNative } from '#/data/device/platform.ts';
import { REMINDERS_PLUGIN } from './remindersPlugin.ts';
import { isApplyingReminders, syncAppleReminders, type TaskStore } from './remindersSyncService.ts';

const AFTER_APPLE_CHANGE_MS = 500;
const AFTER_TASK_CHANGE_MS = 1500;

interface Store {
  getState(): TaskStore;
  subscribe(listener: (state: TaskStore, before: TaskStore) => void): () => void;
}

/**
 * Synchronises tasks and Apple's reminders now, whenever the pupil returns to the app, and after
 * changes to either. Returns a function that stops this.
 */
export function followReminders(store: Store): () => void {
  let appleTimer: ReturnType<typeof setTimeout>;
  let taskTimer: ReturnType<typeof setTimeout>;
  const sync = () => void syncAppleReminders(store.getState);
  const stops = [
    listenNative(REMINDERS_PLUGIN, 'remindersChanged', () => {
      clearTimeout(appleTimer);
      appleTimer = setTimeout(sync, AFTER_APPLE_CHANGE_MS);
    }),
    listenNative<{ isActive: boolean }>('App', 'appStateChange', (app) => app.isActive && sync()),
    store.subscribe(({ tasks }, before) => {
      if (tasks === before.tasks || isApplyingReminders()) return;
      clearTimeout(taskTimer);
      taskTimer = setTimeout(sync, AFTER_TASK_CHANGE_MS);
    }),
  ];
  sync();

  return () => {
    for (const stop of stops) stop();
    clearTimeout(appleTimer);
    clearTimeout(taskTimer);
  };
}
