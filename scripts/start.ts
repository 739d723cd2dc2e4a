import {
  buildApp,
  loadAiSettings,
  loadGoogleSettings,
  loadHolidayServiceUrl,
  loadPushSettings,
  serveApp,
} from './appServer.ts';

/** `npm start`: the app and a local backend at one address. */
try {
  console.log('Building …');
  await buildApp('dist');
  const port = Number(process.env.PORT ?? 4173);
  const app = await serveApp({
    folder: 'dist',
    port,
    dataFolder: '.data',
    aiSettings: loadAiSettings(),
    googleSettings: loadGoogleSettings(),
    pushSettings: loadPushSettings(),
    holidayServiceUrl: loadHolidayServiceUrl(),
  });
  console.log(`Pultino is ready at ${app.url}`);

  for (const signal of ['SIGINT', 'SIGTERM']) {
    process.once(signal, () => app.close().finally(() => process.exit()));
  }
} catch (error) {
  console.error(error instanceof Error ? error.message : error);
  process.exit(1);
}
