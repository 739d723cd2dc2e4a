import { type BackendClient, isBackendConfigured, openBackend } from '../backend.ts';
import { now } from '../clock.ts';
import { db } from '../database.ts';
import { sameContent } from '../sameContent.ts';
import type { AppSettings } from '../settings.ts';
import { inTurn } from './push.ts';
import { SETTINGS_KEY, settingsEntry } from './syncQueue.ts';

/** Settings that this device sent and that the live channel has still to bring back. */
let expectedEchoes: { settings: unknown; sentAt: number }[] = [];
let lastEcho: unknown = null;

/** What has not come back by then was sent while the channel was cut. */
const ECHO_WAIT_MS = 10_000;

/**
 * Whether settings from the live channel are outdated: they are this device's own, or it has newer
 * ones on the way. Changes arrive in the order in which the cloud took them.
 */
export async function hasNewerSettings(received: AppSettings): Promise<boolean> {
  const index = expectedEchoes.findIndex(({ settings }) => sameContent(settings, received));
  if (index >= 0) {
    expectedEchoes = expectedEchoes.slice(index + 1);
    lastEcho = received;
    return true;
  }
  if (expectedEchoes.some(({ sentAt }) => sentAt > now() - ECHO_WAIT_MS)) return true;
  const waiting = await db.syncQueue.get(SETTINGS_KEY);
  return waiting !== undefined && !sameContent(waiting.data, lastEcho);
}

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
  const data = { ...settings, demo: false };
  expectedEchoes.push({ settings: data, sentAt: now() });
  // Never before the change itself, which another device may have stamped with a fast clock.
  const sentAt = Math.max(now(), settings.updatedAt ?? 0);
  const row = { user_id: userId, data, updated_at: new Date(sentAt).toISOString() };
  await backend.from('user_settings').upsert(row).throwOnError();
}
