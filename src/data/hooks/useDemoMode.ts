import { useEffect } from 'react';
import { clearDemoModeFlag, isDemoModeStarted } from '../demo/demoModeService.ts';
import { useAppStore } from '../store/store.ts';

/** Whether a visitor is trying the app with sample data. */
export function useIsDemoMode(): boolean {
  return useAppStore(
    ({ authUser, settings }) => !authUser && settings?.demo === true && isDemoModeStarted(),
  );
}

/** Ends the demo when the visitor signs in. */
export function useExitDemoOnSignIn(): void {
  const isSignedInDemo = useAppStore(
    ({ authUser, settings }) => authUser !== null && settings?.demo === true,
  );
  const setSettings = useAppStore((state) => state.setSettings);

  useEffect(() => {
    if (!isSignedInDemo) return;
    clearDemoModeFlag();
    setSettings({ demo: false }).catch((error) =>
      console.warn('useExitDemoOnSignIn error:', error),
    );
  }, [isSignedInDemo, setSettings]);
}
