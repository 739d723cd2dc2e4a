import type { AppPlugin } from '@capacitor/app';
import { useEffect, useEffectEvent } from 'react';
import { listenNative, nativePlugin } from '#/data/device/platform.ts';
import { useGoBack } from '../hooks/useGoBack.ts';
import { runBackHandlers } from '../layers/backHandler.ts';
import { normalizePath } from '../links/paths.ts';

/** The pages from which going back leaves the app. */
const START_PATHS = ['/', '/planen'];

/** The back button of the device closes what is open, goes back or leaves the app. */
export function useBackButton(): void {
  const goBack = useGoBack();

  const onBack = useEffectEvent(() => {
    if (runBackHandlers()) return;
    // The window's path, because the router's is only updated once the new page has rendered.
    if (!START_PATHS.includes(normalizePath(location.pathname))) return goBack();
    void nativePlugin<AppPlugin>('App')?.exitApp();
  });
  useEffect(() => listenNative('App', 'backButton', () => onBack()), []);
}
