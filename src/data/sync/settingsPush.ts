import { now } from '../base/clock.ts';
import { sameContent } from '../base/sameContent.ts';
import { type BackendClient, isBackendConfigured, openBackend } from '../clients/backend.ts';
import { db } from '../clients/database.ts';
import { storableJson } from '../clients/storableJson.ts';
import type { AppSettings } from '../model/settings.ts';
import { inTurn } from './push.ts';
import { SETTINGS_KEY, settingsEntry } from './syncQueue.ts';

/** Settings that this device sent and that the live channel has still to bring back. */
let expectedEchoes: AppSettings[] = [];

/**
 * Whether settings from the live channel are outdated: they are this device's own, or it has newer
 * ones on the way. Changes arrive in the order in which the cloud took them.
 */
export async function hasNewerSettings(received: AppSettings): Promise<boolean> {
  const index = expectedEchoes.findIndex((sent) => sameContent(asStored(sent), received));
  const echoed = expectedEchoes[index];
  expectedEchoes = expectedEchoes.slice(index + 1);
  if (expectedEchoes.length > 0) return true;
  if (!echoed) return (await db.syncQueue.get(SETTINGS_KEY)) !== undefined;

  // The echo may be quicker than the answer, and what follows it is newer.
  await dropSent(echoed);
  return true;
}

/** The backend client replaces on the way what the cloud cannot store. */
function asStored(settings: AppSettings): unknown {
  return JSON.parse(storableJson(JSON.stringify(settings)));
}

/** What was sent before the live channel was there never comes back. */
export function forgetEchoes(): void {
  expectedEchoes = [];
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
  await dropSent(entry.data as AppSettings);
}

/** Compares the content: changes of the grading keep the settings' time. */
async function dropSent(settings: AppSettings): Promise<void> {
  await db.transaction('rw', db.syncQueue, async () => {
    const waiting = await db.syncQueue.get(SETTINGS_KEY);
    if (waiting && sameContent(waiting.data, settings)) await db.syncQueue.delete(SETTINGS_KEY);
  });
}

export async function upsertSettings(
  backend: BackendClient,
  settings: AppSettings,
  userId: string,
): Promise<void> {
  const data = { ...settings, demo: false };
  expectedEchoes.push(data);
  // Never before the change itself, which another device may have stamped with a fast clock.
  const sentAt = Math.max(now(), settings.updatedAt ?? 0);
  const row = { user_id: userId, data, updated_at: new Date(sentAt).toISOString() };
  const { error } = await backend.from('user_settings').upsert(row);
  if (!error) return;
  expectedEchoes = expectedEchoes.filter((sent) => sent !== data);
  throw error;
}
