import { type BackendClient, isBackendConfigured, openBackend } from '../backend.ts';
import { now } from '../clock.ts';
import { db } from '../database.ts';
import { sameContent } from '../sameContent.ts';
import type { AppSettings } from '../settings.ts';
import { inTurn } from './push.ts';
import { SETTINGS_KEY, settingsEntry } from './syncQueue.ts';

export async function pushSettings(settings: AppSettings, userId: string): Promise<void> {
  if (!isBackendConfigured) return;
  // An entry that waits already holds these settings or newer ones.
  if (!(await db.syncQueue.get(SETTINGS_KEY))) await db.syncQueue.put(settingsEntry(settings));
  try {
    await sendQueuedSettings(userId);
  } catch (error) {
    console.warn('sync settings error', error);
  }
}

/**
 * Sends the settings that wait, if any; throws when the backend does not take them. One after the
 * other, since the backend keeps whatever comes last.
 */
export function sendQueuedSettings(userId: string): Promise<void> {
  return inTurn('user_settings', () => sendSettings(userId));
}

async function sendSettings(userId: string): Promise<void> {
  const entry = await db.syncQueue.get(SETTINGS_KEY);
  const backend = await openBackend();
  if (!entry || !backend) return;
  await upsertSettings(backend, entry.data as AppSettings, userId);

  await db.transaction('rw', db.syncQueue, async () => {
    const waiting = await db.syncQueue.get(SETTINGS_KEY);
    if (waiting && sameContent(waiting.data, entry.data)) await db.syncQueue.delete(SETTINGS_KEY);
  });
}

export async function upsertSettings(
  backend: BackendClient,
  settings: AppSettings,
  userId: string,
): Promise<void> {
  const row = {
    user_id: userId,
    data: { ...settings, demo: false },
    updated_at: new Date(now()).toISOString(),
  };
  await backend.from('user_settings').upsert(row).throwOnError();
}
