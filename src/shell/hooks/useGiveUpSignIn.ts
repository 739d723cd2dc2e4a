import { useEffect, useEffectEvent } from 'react';
import { useAppStore } from '#/data/store/store.ts';

/** Gives up a sign-in that is still running when its form closes, as when the pupil goes back. */
export function useGiveUpSignIn(isRunning: boolean): void {
  const giveUp = useEffectEvent(() => {
    const { authUser, accountQuestion, signOut } = useAppStore.getState();
    if (isRunning && !authUser && !accountQuestion) void signOut();
  });
  useEffect(() => () => giveUp(), []);
}
