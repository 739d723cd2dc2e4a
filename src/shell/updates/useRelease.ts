import { useEffect, useState } from 'react';
import * as v from 'valibot';
import { now } from '#/data/base/clock.ts';
import { WEB_APP_VERSION } from '#/data/device/appVersion.ts';
import { absolutePublicUrl, publicSiteLink } from '#/data/device/hosts.ts';
import { isNativeApp } from '#/data/device/platform.ts';
import { ANDROID_DOWNLOAD_SIZE_MB } from './versions.ts';

/** On the public site, beside the Android package that it describes. */
export const RELEASE_PATH = '/downloads/version.json';

const ReleaseFile = v.object({
  version: v.pipe(v.string(), v.nonEmpty()),
  sizeMb: v.fallback(v.string(), ''),
});

export type Release = v.InferOutput<typeof ReleaseFile>;

/** The newest Android package; until `url` is loaded, the one that this build knows. */
export function useRelease(url: string, unstatedSizeMb = ANDROID_DOWNLOAD_SIZE_MB): Release {
  const [release, setRelease] = useState({
    version: WEB_APP_VERSION,
    sizeMb: ANDROID_DOWNLOAD_SIZE_MB,
  });
  useEffect(() => void fetchRelease(url).then(setRelease, () => {}), [url]);
  return { version: release.version, sizeMb: release.sizeMb || unstatedSizeMb };
}

export function publicReleaseUrl(): string {
  return isNativeApp() ? absolutePublicUrl(RELEASE_PATH) : publicSiteLink(RELEASE_PATH);
}

async function fetchRelease(url: string): Promise<Release> {
  const answer = await fetch(`${url}?t=${now()}`);
  return v.parse(ReleaseFile, answer.ok && (await answer.json()));
}
