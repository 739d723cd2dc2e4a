import { useEffect } from 'react';
import { isIos, listenNative } from '#/data/device/platform.ts';
import { useToday } from '#/data/hooks/useToday.ts';
import { followChanges } from '#/data/store/followChanges.ts';
import { type AppState, useAppStore } from '#/data/store/store.ts';

const PAUSE_MS = 1500;

/** Updates the widgets on the home screen after every relevant change, on iOS. */
export function useHomeWidgets(): void {
  const isLoaded = useAppStore((state) => state.loaded);
  const today = useToday();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the widgets are also updated when a new day begins
  useEffect(() => {
    if (isLoaded && isIos()) return startWidgetSync();
  }, [isLoaded, today]);
}

/** Returns a function that stops the updates. */
function startWidgetSync(): () => void {
  sync();
  const stopFollowing = followChanges(shownData, PAUSE_MS, sync);
  // Leaving the app makes the widgets visible; on returning, tasks may have been ticked in them.
  const stopListening = listenNative('App', 'appStateChange', sync);
  return () => {
    stopFollowing();
    stopListening();
  };
}

function sync(): void {
  void import('./widgetService.ts').then(({ syncHomeWidgets }) =>
    syncHomeWidgets(useAppStore.getState),
  );
}

function shownData(state: AppState): unknown[] {
  const { tasks, grades, subjects, lessons, lessonChanges, schoolYears, activeTerm } = state;
  const studied = [state.focusSessions, state.allFocusSessions, state.flashcards];
  return [
    tasks,
    grades,
    subjects,
    lessons,
    lessonChanges,
    state.allYearAbsences,
    schoolYears,
    activeTerm,
    state.settings,
    ...studied,
  ];
}
