import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { TestProject } from 'vitest/node';
import { buildApp } from '../../scripts/appServer.ts';
import { chromiumPath } from '../../scripts/chromium.ts';

declare module 'vitest' {
  export interface ProvidedContext {
    /** Holds the built app. */
    appFolder: string;
  }
}

/** One build for all browser tests of a run. */
export default async function setup({ vitest }: TestProject) {
  const run = vitest.getRootProject();
  // Every group of browser tests calls this function, but only the first call builds the app.
  if (run.getProvidedContext().appFolder) return;

  // Installs the browser here, because the tests would all install it at the same time.
  chromiumPath();
  const folder = await mkdtemp(join(tmpdir(), 'pultino-'));
  // Lets a browser switch notifications on; nothing is ever signed with it.
  process.env.VITE_VAPID_PUBLIC_KEY = 'test-key';
  await buildApp(folder);
  run.provide('appFolder', folder);

  return () => rm(folder, { recursive: true });
}
