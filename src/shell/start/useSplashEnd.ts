import { useEffect } from 'react';
import type { Screen } from './screen.ts';

/** The splash fades into a pupil's planner; otherwise it is removed at once. */
export function useSplashEnd(screen: Screen, isOnboarded: boolean): void {
  useEffect(() => {
    if (screen === 'loading') return;
    if (screen === 'planner' && isOnboarded) globalThis.PultinoSplash?.hide();
    else globalThis.PultinoSplash?.removeImmediate();
  }, [screen, isOnboarded]);
}
