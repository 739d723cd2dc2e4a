import { useEffect } from 'react';
import { isNativeApp, listenNative } from '#/data/device/platform.ts';
import { type AppState, useAppStore } from '#/data/store/store.ts';

const PAUSE_MS = 800;

/** Keeps the lesson on the lock screen current, in the native app. */
export function useLessonLiveActivity(): void {
  useEffect(() => {
    if (!isNativeApp()) return;
    let timer: ReturnType<typeof setTimeout> | undefined;
    sync();
    const stopResuming = listenNative<{ isActive: boolean }>('App', 'appStateChange', (app) => {
      if (app.isActive) sync();
    });
    const stopFollowing = useAppStore.subscribe((state, before) => {
      const earlier = shownData(before);
      if (shownData(state).every((value, index) => value === earlier[index])) return;
      clearTimeout(timer);
      timer = setTimeout(sync, PAUSE_MS);
    });
    return () => {
      clearTimeout(timer);
      stopResuming();
      stopFollowing();
    };
  }, []);
}

function sync(): void {
  void import('./liveActivityService.ts').then(({ syncLessonLiveActivity }) =>
    syncLessonLiveActivity(useAppStore.getState),
  );
}

function shownData(state: AppState): unknown[] {
  const { lessons, lessonChanges, subjects, activeSchoolYearId, authUser, settings } = state;
  const choices = [
    settings?.region,
    settings?.weekRotation,
    settings?.notifications.liveActivities.enabled,
  ];
  return [lessons, lessonChanges, subjects, activeSchoolYearId, authUser?.id, ...choices];
}
