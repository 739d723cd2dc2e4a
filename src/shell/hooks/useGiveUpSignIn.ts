import { useEffect, useEffectEvent, useState } from 'react';
import { useAppStore } from '#/data/store/store.ts';

/** Gives up a sign-in that is still running when its form closes, as when the pupil goes back. */
export function useGiveUpSignIn(isRunning: boolean): void {
  const [hadPlanner] = useState(hasPlanner);
  const giveUp = useEffectEvent(() => {
    const { authUser, accountQuestion, signOut } = useAppStore.getState();
    // A planner that has waited on this device for the pupil replaces the setup, and so the form.
    const isPlannerBack = !hadPlanner && hasPlanner();
    if (isRunning && !isPlannerBack && !authUser && !accountQuestion) void signOut();
  });
  useEffect(() => () => giveUp(), []);
}

function hasPlanner(): boolean {
  return useAppStore.getState().settings?.onboarded ?? false;
}
