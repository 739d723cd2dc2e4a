import { execFile } from 'node:child_process';
import { promisify } from 'node:util';
import { loadEnv, type Plugin, type PreviewServer, preview, type ViteDevServer } from 'vite';
import type { AiSettings } from '../backend/functions/ai/provider.ts';
import type { GoogleSettings } from '../backend/functions/google/googleApi.ts';
import type { PushSettings } from '../backend/functions/webPush.ts';
import { type Backend, createBackend } from '../backend/local/server.ts';
import { ANON_KEY } from '../backend/local/tokens.ts';
import { hostAnswers } from './hostAnswers.ts';

/** With these settings, a build expects the local backend at the address of its pages. */
export const LOCAL_BACKEND = { VITE_BACKEND_URL: '/', VITE_BACKEND_KEY: ANON_KEY };

/** A development build also contains the pages for developers. */
export async function buildApp(
  folder: string,
  kind: 'production' | 'development' = 'production',
  settings: Record<string, string> = LOCAL_BACKEND,
): Promise<void> {
  // `--bypass-lock` allows several builds at the same time: each writes into a folder of its own.
  const options = ['--outDir', folder, '--emptyOutDir', '--bypass-lock'];
  const vite = ['node_modules/vite/bin/vite.js', 'build', ...options];
  const env = { ...process.env, ...settings, NODE_ENV: kind };
  await promisify(execFile)(process.execPath, vite, { env });
}

/** Serves a build together with a local backend; port 0 takes a free one. */
export async function serveApp(options: {
  folder: string;
  port: number;
  /** Without it, the backend keeps its data in memory only. */
  dataFolder?: string;
  aiSettings?: AiSettings;
  googleSettings?: GoogleSettings;
  pushSettings?: PushSettings;
  holidayServiceUrl?: string;
}): Promise<{ url: string; close(): Promise<void> }> {
  const backend = await createBackend(options);
  const server = await servePages(options.folder, options.port, [mountBackend(backend)]);
  return {
    url: server.url,
    async close() {
      await server.close();
      await backend.close();
    },
  };
}

/** Serves a build with the headers and 404 answers of a real host; port 0 takes a free port. */
export async function servePages(folder: string, port: number, plugins: Plugin[] = []) {
  const server = await preview({
    configFile: false,
    logLevel: 'warn',
    build: { outDir: folder },
    preview: { host: '127.0.0.1', port, strictPort: true },
    plugins: [...plugins, hostAnswers(folder)],
  });
  return {
    url: server.resolvedUrls?.local[0]?.replace(/\/$/, '') ?? '',
    close: () => server.close(),
  };
}

/** From `.env.local` and the environment. Not for tests, which must never ask the real model. */
export function loadAiSettings(): AiSettings {
  const settings: AiSettings = loadEnv('production', '.', 'AI_');
  console.log(
    settings.AI_API_KEY
      ? 'AI: the functions ask the real model.'
      : 'AI: AI_API_KEY is not set, so stand-ins give fixed answers in place of the model.',
  );
  return settings;
}

export function loadGoogleSettings(): GoogleSettings {
  return loadEnv('production', '.', 'GOOGLE_');
}

export function loadPushSettings(): PushSettings {
  return loadEnv('production', '.', ['VAPID_', 'VITE_VAPID_']);
}

export function loadHolidayServiceUrl(): string | undefined {
  return loadEnv('production', '.').VITE_HOLIDAY_SERVICE_URL;
}

/** Makes the server that serves the pages also answer the requests to the backend. */
export function mountBackend(backend: Backend): Plugin {
  function mount({ middlewares, httpServer }: ViteDevServer | PreviewServer) {
    middlewares.use((req, res, next) => {
      backend.handleRequest(req, res).then((isAnswered) => isAnswered || next(), next);
    });
    httpServer?.on('upgrade', (req, socket, head) => backend.handleUpgrade(req, socket, head));
  }
  return { name: 'local-backend', configureServer: mount, configurePreviewServer: mount };
}
