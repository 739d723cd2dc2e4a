import { APP_STORE_URL, absolutePublicUrl } from '#/data/device/hosts.ts';
import type { VersionPolicy } from './versions.ts';

/** On the public site. */
export const ANDROID_PACKAGE_PATH = '/downloads/pultino.apk';

export function androidPackageUrl(policy: VersionPolicy | null): string {
  const address = policy?.android_url || ANDROID_PACKAGE_PATH;
  return /^https?:\/\//i.test(address) ? address : absolutePublicUrl(address);
}

export function appStoreUrl(policy: VersionPolicy | null): string {
  return policy?.ios_url || APP_STORE_URL;
}

/** In a new window that has no access to this one. */
export function openOutside(url: string): void {
  window.open(url, '_blank', 'noopener,noreferrer');
}
