import type { CapacitorConfig } from '@capacitor/cli';
import { loadEnv } from 'vite';

/** For `npx cap add android` or `ios` after `npm run build`. The native projects are not in git. */
const config: CapacitorConfig = {
  appId: loadEnv('production', process.cwd()).VITE_APP_ID,
  appName: 'Pultino',
  webDir: 'dist',
};

export default config;
