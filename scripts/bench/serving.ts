import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { build, preview } from 'vite';
import { buildApp, serveApp } from '../appServer.ts';

/** A server that stops at the end of the block that declares it with `await using`. */
interface Served extends AsyncDisposable {
  /** Without a slash at its end. */
  url: string;
}

/** Serves the app as deployed, with a backend in memory, and also `pages` of scripts/bench. */
export async function servedApp(pages: string[] = []): Promise<Served> {
  const folder = await mkdtemp(join(tmpdir(), 'pultino-bench-'));
  await buildApp(folder);
  if (pages.length > 0) await buildPages(pages, folder);
  const app = await serveApp({ folder, port: 0 });
  return served(app.url, folder, app.close);
}

/** Serves pages of scripts/bench, such as "store.html"; `define` replaces names in their code. */
export async function servedPages(
  pages: string[],
  define?: Record<string, string>,
): Promise<Served> {
  const outDir = await mkdtemp(join(tmpdir(), 'pultino-bench-'));
  await buildPages(pages, outDir, define);
  const server = await preview({
    configFile: false,
    logLevel: 'warn',
    build: { outDir },
    preview: { host: '127.0.0.1', port: 0 },
  });
  const url = server.resolvedUrls?.local[0]?.replace(/\/$/, '') ?? '';
  return served(url, outDir, () => server.close());
}

async function buildPages(
  pages: string[],
  outDir: string,
  define?: Record<string, string>,
): Promise<void> {
  const input = pages.map((page) => `scripts/bench/${page}`);
  await build({
    configFile: false,
    root: 'scripts/bench',
    logLevel: 'error',
    define,
    build: { outDir, emptyOutDir: false, rollupOptions: { input } },
  });
}

function served(url: string, folder: string, close: () => Promise<void>): Served {
  return {
    url,
    async [Symbol.asyncDispose]() {
      await close();
      await rm(folder, { recursive: true });
    },
  };
}
