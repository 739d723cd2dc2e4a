import { useEffect, useEffectEvent, useState } from 'react';
import { useAppStore } from '#/data/store/store.ts';

/** Gives up a sign-in that is still running when its form closes, as when the pupil goes back. */
export function useGiveUpSignIn(isRunning: boolean): void {
  const [hadPlanner] = useState(hasPlanner);
  const giveUp = useEffectEvent(() => {
    const { authUser, accountQuestion, signOut } = useAppStore.getState();
    // The sign-in itself closes the form, too: it ends the demo, and brings back a planner that has
    // waited on this device.
    const isReplaced = hadPlanner !== hasPlanner();
    if (isRunning && !isReplaced && !authUser && !accountQuestion) void signOut();
  });
  useEffect(() => () => giveUp(), []);
}

function hasPlanner(): boolean {
  return useAppStore.getState().settings?.onboarded ?? false;
}
