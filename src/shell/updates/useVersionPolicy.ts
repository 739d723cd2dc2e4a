import { useCallback, useEffect, useState } from 'react';
import { WEB_APP_VERSION } from '#/data/device/appVersion.ts';
import { APP_STORE_URL } from '#/data/device/hosts.ts';
import { listenNative } from '#/data/device/platform.ts';
import { ANDROID_PACKAGE_PATH } from './downloads.ts';
import { asksForForcedUpdate } from './previews.ts';
import { checkVersionPolicy, type VersionVerdict } from './versionService.ts';
import type { VersionPolicy } from './versions.ts';

export interface VersionState extends VersionVerdict {
  /** True until the first result is known. */
  checking: boolean;
  refresh: () => Promise<void>;
}

const FIRST_VERDICT: VersionVerdict = {
  isUpdateRequired: false,
  isOptionalUpdateAvailable: false,
  currentVersion: WEB_APP_VERSION,
  latestVersion: WEB_APP_VERSION,
  policy: null,
};

/** Whether this version may be used; checked at the start and on each return to the native app. */
export function useVersionPolicy(): VersionState {
  const [verdict, setVerdict] = useState<VersionVerdict | null>(null);

  const refresh = useCallback(async () => {
    setVerdict(previewVerdict(location.search) ?? (await checkVersionPolicy()));
  }, []);

  useEffect(() => {
    void refresh();
    return listenNative<{ isActive: boolean }>('App', 'appStateChange', ({ isActive }) => {
      if (isActive) void refresh();
    });
  }, [refresh]);

  return { ...(verdict ?? FIRST_VERDICT), checking: verdict === null, refresh };
}

function previewVerdict(query: string): VersionVerdict | null {
  const preview = { ...FIRST_VERDICT, latestVersion: '1.4' };
  if (asksForForcedUpdate(query)) {
    return { ...preview, isUpdateRequired: true, policy: REQUIRED_PREVIEW };
  }
  if (query.includes('preview=android_update')) {
    return { ...preview, isOptionalUpdateAvailable: true, policy: OPTIONAL_PREVIEW };
  }
  return null;
}

const REQUIRED_PREVIEW: VersionPolicy = {
  id: 1,
  min_version: '1.4',
  latest_version: '1.4',
  title: 'Update erforderlich',
  message:
    'Deine Version von pultino wird nicht mehr unterstützt. Bitte aktualisiere die App im App Store, um pultino weiter wie gewohnt nutzen zu können.',
  ios_url: APP_STORE_URL,
  android_url: ANDROID_PACKAGE_PATH,
};

const OPTIONAL_PREVIEW: VersionPolicy = {
  id: 1,
  min_version: '1.0',
  latest_version: '1.4',
  title: 'pultino v1.4 ist da!',
  message:
    'Ein neues Update für Android steht bereit. Hol dir die neuesten Funktionen, Notenberechnungen und Fehlerbehebungen.',
  ios_url: APP_STORE_URL,
  android_url: ANDROID_PACKAGE_PATH,
};
