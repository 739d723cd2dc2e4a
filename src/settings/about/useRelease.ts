import type { AppPlugin } from '@capacitor/app';
import { useEffect, useState } from 'react';
import * as v from 'valibot';
import { now } from '#/data/base/clock.ts';
import { WEB_APP_VERSION } from '#/data/device/appVersion.ts';
import { absolutePublicUrl, publicSiteLink } from '#/data/device/hosts.ts';
import { isNativeApp, nativePlugin } from '#/data/device/platform.ts';
import { ANDROID_DOWNLOAD_SIZE_MB } from '#/shell/updates/versions.ts';

const RELEASE_PATH = '/downloads/version.json';

const ReleaseFile = v.object({
  version: v.pipe(v.string(), v.nonEmpty()),
  sizeMb: v.fallback(v.pipe(v.string(), v.nonEmpty()), ANDROID_DOWNLOAD_SIZE_MB),
});

export type Release = v.InferOutput<typeof ReleaseFile>;

/** The newest Android package; what this build knows until the public site has answered. */
export function useRelease(): Release {
  const [release, setRelease] = useState({
    version: WEB_APP_VERSION,
    sizeMb: ANDROID_DOWNLOAD_SIZE_MB,
  });
  useEffect(() => void fetchRelease().then(setRelease, () => {}), []);
  return release;
}

/** Null in a browser, and when the native app does not tell. */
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

async function fetchRelease(): Promise<Release> {
  const url = isNativeApp() ? absolutePublicUrl(RELEASE_PATH) : publicSiteLink(RELEASE_PATH);
  const answer = await fetch(`${url}?t=${now()}`);
  return v.parse(ReleaseFile, answer.ok && (await answer.json()));
}
