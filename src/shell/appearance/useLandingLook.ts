import { useLayoutEffect } from 'react';
import { normalizeSettings } from '#/data/model/normalizeSettings.ts';
import { useAppStore } from '#/data/store/store.ts';
import { endLandingLook, showLandingLook } from './landingLook.ts';

/** The look of the public pages, for as long as one of them is shown. */
export function useLandingLook(): void {
  const settings = useAppStore((state) => state.settings);

  // biome-ignore lint/correctness/useExhaustiveDependencies: repeated, as new settings undo this look
  useLayoutEffect(() => {
    showLandingLook();
    return () => endLandingLook(useAppStore.getState().settings ?? normalizeSettings());
  }, [settings]);
}
