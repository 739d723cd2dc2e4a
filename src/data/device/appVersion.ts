import type { AppPlugin } from '@capacitor/app';
import { nativePlugin } from './platform.ts';

/** The version of the web build, and of a native app whose own version cannot be read. */
export const WEB_APP_VERSION = '1.6.0';

export async function getAppVersion(): Promise<string> {
  try {
    const info = await nativePlugin<AppPlugin>('App')?.getInfo();
    return info?.version || WEB_APP_VERSION;
  } catch {
    return WEB_APP_VERSION;
  }
}
