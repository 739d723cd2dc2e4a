import type { AppPlugin } from '@capacitor/app';
import { useEffect, useState } from 'react';
import { nativePlugin } from '#/data/device/platform.ts';

/** Null in a browser, and when the native app does not report it. */
export function useInstalledVersion(): string | null {
  const [version, setVersion] = useState<string | null>(null);
  useEffect(() => {
    nativePlugin<AppPlugin>('App')
      ?.getInfo()
      .then(
        (info) => setVersion(info.version || null),
        () => {},
      );
  }, []);
  return version;
}
