import { type Browser, chromium } from 'playwright-core';
import { findProgram } from './programs.ts';

const FULL_BROWSERS = ['chromium', 'chromium-browser', 'google-chrome-stable', 'google-chrome'];
/** A Chromium without windows and notifications, with which tests are a third faster. */
const HEADLESS_SHELL = 'chromium-headless-shell';

/** Unlike a Playwright route, these options also apply to service workers and leave the cache on. */
const NO_INTERNET = [
  '--no-proxy-server',
  '--host-resolver-rules=MAP * ~NOTFOUND, EXCLUDE 127.0.0.1, EXCLUDE localhost',
];

interface ChromiumOptions {
  args?: string[];
  /** Runs a browser that can show notifications. */
  hasNotifications?: boolean;
}

/** A browser that reaches only this machine, so loading holidays from the internet always fails. */
export async function launchChromium(options: ChromiumOptions = {}): Promise<Browser> {
  const { args = [], hasNotifications = false } = options;
  const executablePath = chromiumPath(hasNotifications ? FULL_BROWSERS : undefined);
  return chromium.launch({ executablePath, args: [...NO_INTERNET, ...args] });
}

/** The path of Chromium. If it is missing, `findProgram` tries to install it. */
export function chromiumPath(names = [HEADLESS_SHELL, ...FULL_BROWSERS]): string {
  const path = process.env.CHROMIUM || findProgram(names, ['chromium', HEADLESS_SHELL]);
  if (path) return path;
  throw new Error(
    'The browser tests need Chromium: install it, or set CHROMIUM to the path of its program.',
  );
}
