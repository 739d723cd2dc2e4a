import { type Browser, chromium } from 'playwright-core';
import { findProgram } from './programs.ts';

const NAMES = ['chromium', 'chromium-browser', 'google-chrome-stable', 'google-chrome'];

/** Unlike a route of a page, this also holds for service workers and leaves the cache on. */
const NO_INTERNET = [
  '--no-proxy-server',
  '--host-resolver-rules=MAP * ~NOTFOUND, EXCLUDE 127.0.0.1, EXCLUDE localhost',
];

/** A browser that reaches this machine alone: the holiday service never answers it. */
export async function launchChromium(args: string[] = []): Promise<Browser> {
  return chromium.launch({ executablePath: chromiumPath(), args: [...NO_INTERNET, ...args] });
}

/** The installed Chromium, which is installed first where it is missing and that is allowed. */
export function chromiumPath(): string {
  const path = process.env.CHROMIUM || findProgram(NAMES, ['chromium']);
  if (path) return path;
  throw new Error(
    'The browser tests need Chromium: install it, or set CHROMIUM to the path of its program.',
  );
}
