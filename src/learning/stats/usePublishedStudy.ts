import { useEffect } from 'react';
import { useToday } from '#/data/hooks/useToday.ts';
import { followChanges } from '#/data/store/followChanges.ts';
import { useAppStore } from '#/data/store/store.ts';

const PAUSE_MS = 3000;

/** Keeps the study time up to date that friends see. */
export function usePublishedStudy(): void {
  const today = useToday();
  // Before the first sync, the device may lack sessions of the pupil's other devices.
  const userId = useAppStore(({ authUser, friends, lastSyncedAt }) =>
    friends.length > 0 && lastSyncedAt !== null ? authUser?.id : undefined,
  );

  // biome-ignore lint/correctness/useExhaustiveDependencies: on a new day, the streak may have ended
  useEffect(() => {
    if (!userId) return;
    const publish = async () => {
      try {
        const { publishChangedStudy } = await import('./rankingService.ts');
        await publishChangedStudy(useAppStore.getState(), userId);
      } catch (error) {
        console.warn('publishing the study time failed:', error);
      }
    };
    void publish();
    const stopFollowing = followChanges(
      (state) => [state.focusSessions, state.allFocusSessions],
      PAUSE_MS,
      publish,
    );
    addEventListener('online', publish);
    return () => {
      stopFollowing();
      removeEventListener('online', publish);
    };
  }, [userId, today]);
}
