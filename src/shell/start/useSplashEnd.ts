import { useEffect } from 'react';
import type { Screen } from './screen.ts';

/** The splash fades into the planner and makes way for every other screen at once. */
export function useSplashEnd(screen: Screen, isOnboarded: boolean): void {
  useEffect(() => {
    if (screen === 'loading') return;
    if (screen === 'planner' && isOnboarded) globalThis.PultinoSplash?.hide();
    else globalThis.PultinoSplash?.removeImmediate();
  }, [screen, isOnboarded]);
}
