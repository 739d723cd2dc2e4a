import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { TestProject } from 'vitest/node';
import { buildApp, serveApp } from '../../scripts/appServer.ts';
import { chromiumPath } from '../../scripts/chromium.ts';

declare module 'vitest' {
  export interface ProvidedContext {
    appUrl: string;
  }
}

/** One build and one server, with a backend in memory, for all browser tests of a run. */
export default async function setup(project: TestProject) {
  // Here and not in the tests, which would all install it at the same time.
  chromiumPath();
  const folder = await mkdtemp(join(tmpdir(), 'pultino-'));
  // Lets a browser switch notifications on; nothing is ever signed with it.
  process.env.VITE_VAPID_PUBLIC_KEY = 'test-key';
  await buildApp(folder);
  const app = await serveApp({ folder, port: 0 });
  project.provide('appUrl', app.url);

  return async () => {
    await app.close();
    await rm(folder, { recursive: true });
  };
}
