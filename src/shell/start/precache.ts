/** What the service worker keeps on the device, written into it by the build. */
export interface Precache {
  /** Changes with the content of any file. */
  version: string;
  /** Paths from the root, beginning with "/"; the page itself is "/". */
  files: string[];
}

/** Whether the app needs this file of the build to work without a network. */
export function isPrecached(path: string): boolean {
  if (/^\/(downloads|desk)\//.test(path)) return false;
  return /\.(html|js|css|svg|woff2|webmanifest)$|^\/(icon|favicon)\.png$/.test(path);
}

/** The stored file for a request, or null if the request must go to the network. */
export function precachedFile(path: string, isPageVisit: boolean, files: string[]): string | null {
  // Every path of the app returns the same HTML page, except for files and backend requests.
  const isFile = path.includes('.');
  const isBackend = /^\/(auth|rest|functions|storage|dev)\//.test(path);
  const file = isPageVisit && !isFile && !isBackend ? '/' : path;
  return files.includes(file) ? file : null;
}

/**
 * Whether a response is the file of this release. In the middle of an update, a host may send the
 * page instead of a missing file, or the page of the previous release.
 */
export async function isOfRelease(
  file: string,
  answer: Response,
  files: string[],
): Promise<boolean> {
  if (!answer.ok) return false;
  if (file !== '/') return !answer.headers.get('content-type')?.startsWith('text/html');
  const code = (await answer.text()).match(/\/assets\/[\w.-]+\.(js|css)/g) ?? [];
  return code.every((path) => files.includes(path));
}
