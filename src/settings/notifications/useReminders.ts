import { useEffect } from 'react';
import { listenNative } from '#/data/device/platform.ts';
import { followChanges } from '#/data/store/followChanges.ts';
import { type AppState, useAppStore } from '#/data/store/store.ts';
import { rescheduleReminders } from './reminderService.ts';

const PAUSE_MS = 1000;

/** Updates the scheduled reminders after every relevant change, in the native app. */
export function useReminders(): void {
  const isLoaded = useAppStore((state) => state.loaded);
  useEffect(() => {
    if (!isLoaded) return;
    reschedule();
    const stopFollowing = followChanges(remindedData, PAUSE_MS, reschedule);
    // Also when the app goes to the background, where a delayed update would not run.
    const stopListening = listenNative('App', 'appStateChange', reschedule);
    return () => {
      stopFollowing();
      stopListening();
    };
  }, [isLoaded]);
}

function reschedule(): void {
  rescheduleReminders(useAppStore.getState).catch((error) =>
    console.warn('rescheduleReminders error:', error),
  );
}

function remindedData(state: AppState): unknown[] {
  const { tasks, grades, lessons, lessonChanges, subjects, absences, schoolYears, settings } =
    state;
  return [tasks, grades, lessons, lessonChanges, subjects, absences, schoolYears, settings];
}
