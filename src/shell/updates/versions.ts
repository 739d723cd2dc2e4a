export const ANDROID_DOWNLOAD_SIZE_MB = '7.2';

/** What the operators say about the versions of the app. A version is a text such as "1.4.2". */
export interface VersionPolicy {
  id: number;
  /** Below it, an app must be updated. */
  min_version?: string | null;
  /** Below it, an update is offered. */
  latest_version?: string | null;
  /** Heading and text of the screen that demands the update. */
  title?: string | null;
  message?: string | null;
  ios_url?: string | null;
  /** An address, or a path on the public site. */
  android_url?: string | null;
  /** May not be used, however new they are. */
  blocked_versions?: string[];
}

/** At least three parts; one that does not begin with a number counts as 0. */
function parseVersion(version: string): number[] {
  const parts = version
    .trim()
    .replace(/^v/i, '')
    .split('.')
    .map((part) => Number.parseInt(part, 10) || 0);
  while (parts.length < 3) parts.push(0);
  return parts;
}

/** 1 when `a` is the newer one, -1 when `b` is, 0 for the same version. */
export function compareVersions(a: string, b: string): 1 | 0 | -1 {
  const partsOfA = parseVersion(a);
  const partsOfB = parseVersion(b);
  for (let index = 0; index < Math.max(partsOfA.length, partsOfB.length); index += 1) {
    const difference = (partsOfA[index] ?? 0) - (partsOfB[index] ?? 0);
    if (difference !== 0) return difference > 0 ? 1 : -1;
  }
  return 0;
}

/** Without a policy every version may be used. */
export function isVersionSupported(version: string, policy: VersionPolicy | null): boolean {
  if (!policy) return true;
  const { blocked_versions: blocked = [] } = policy;
  if (blocked.some((other) => compareVersions(other, version) === 0)) return false;
  return !policy.min_version || compareVersions(version, policy.min_version) >= 0;
}
