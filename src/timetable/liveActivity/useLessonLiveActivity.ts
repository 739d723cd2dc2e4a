import { useEffect } from 'react';
import { isNativeApp, listenNative } from '#/data/device/platform.ts';
import { followChanges } from '#/data/store/followChanges.ts';
import { type AppState, useAppStore } from '#/data/store/store.ts';
import { isLookingBack } from '#/data/years/runningSchool.ts';

const PAUSE_MS = 800;

/** Native app: keeps the lessons on the lock screen current, unless an earlier year is shown. */
export function useLessonLiveActivity(): void {
  const isResting = useAppStore(isLookingBack);
  useEffect(() => {
    if (!isNativeApp() || isResting) return;
    sync();
    const stopResuming = listenNative<{ isActive: boolean }>('App', 'appStateChange', (app) => {
      if (app.isActive) sync();
    });
    const stopFollowing = followChanges(shownData, PAUSE_MS, sync);
    return () => {
      stopResuming();
      stopFollowing();
    };
  }, [isResting]);
}

function sync(): void {
  void import('./liveActivityService.ts').then(({ syncLessonLiveActivity }) =>
    syncLessonLiveActivity(useAppStore.getState),
  );
}

function shownData(state: AppState): unknown[] {
  const { lessons, lessonChanges, subjects, activeSchoolYearId, authUser, settings } = state;
  const choices = [
    state.schoolFinished,
    state.allYearAbsences,
    settings?.region,
    settings?.weekRotation,
    settings?.notifications.liveActivities.enabled,
  ];
  return [lessons, lessonChanges, subjects, activeSchoolYearId, authUser?.id, ...choices];
}
