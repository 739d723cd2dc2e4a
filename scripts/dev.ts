import { createServer } from 'vite';
import { createBackend } from '../backend/local/server.ts';
import {
  LOCAL_BACKEND,
  loadAiSettings,
  loadGoogleSettings,
  loadHolidayServiceUrl,
  loadPushSettings,
  mountBackend,
} from './appServer.ts';

/** `npm run dev`: like `npm start`, but the page is updated with every change of the code. */
Object.assign(process.env, LOCAL_BACKEND);
const backend = await createBackend({
  dataFolder: '.data',
  aiSettings: loadAiSettings(),
  googleSettings: loadGoogleSettings(),
  pushSettings: loadPushSettings(),
  holidayServiceUrl: loadHolidayServiceUrl(),
});
const server = await createServer({
  server: { host: '127.0.0.1', port: Number(process.env.PORT ?? 5173) },
  plugins: [mountBackend(backend)],
});
await server.listen();
server.printUrls();

for (const signal of ['SIGINT', 'SIGTERM']) {
  process.once(signal, async () => {
    await server.close();
    await backend.close();
    process.exit();
  });
}
