import { isBackendConfigured } from '../clients/backend.ts';
import { db } from '../clients/database.ts';
import { logEvent } from '../clients/eventLog.ts';
import type { SyncQueueEntry } from '../model/records.ts';
import { isDevicePhoto } from './cloudRows.ts';
import { isRefusedForGood, ROWS_PER_REQUEST, sendEntries } from './push.ts';
import { dropRefused } from './refusedRecords.ts';
import { sendQueuedSettings } from './settingsPush.ts';
import { dropSettled, SETTINGS_KEY } from './syncQueue.ts';
import { inBatches } from './tombstones.ts';

/**
 * Sends what waits, oldest first. The first failure that may pass by itself ends it, and the
 * answer is false.
 */
export async function flushSyncQueue(userId: string): Promise<boolean> {
  if (!isBackendConfigured) return true;
  const waiting = await db.syncQueue.orderBy('queuedAt').toArray();
  const isOfDevice = ({ table, data }: SyncQueueEntry) => table === 'photos' && isDevicePhoto(data);
  await dropSettled(waiting.filter(isOfDevice));

  const sendable = waiting.filter((entry) => !isOfDevice(entry));
  for (const group of groupsOfOneKind(sendable)) {
    if (!(await flushGroup(group, userId))) return false;
  }
  return true;
}

/** Neighbours that fit into one request: long hours offline are made up for quickly. */
function groupsOfOneKind(entries: SyncQueueEntry[]): SyncQueueEntry[][] {
  const groups: SyncQueueEntry[][] = [];
  for (const entry of entries) {
    const group = groups.at(-1);
    const fits = group?.[0].table === entry.table && group[0].op === entry.op;
    if (group && fits && group.length < ROWS_PER_REQUEST) group.push(entry);
    else groups.push([entry]);
  }
  return groups;
}

/** Answers false when the rest of the queue has to wait. */
async function flushGroup(group: SyncQueueEntry[], userId: string): Promise<boolean> {
  // Some may have been sent or replaced since the queue was read.
  const current = await db.syncQueue.bulkGet(group.map(({ key }) => key));
  const { op } = group[0];
  const entries = current.filter((entry): entry is SyncQueueEntry => entry?.op === op);
  if (entries.length === 0) return true;

  const [{ key, table }] = entries;
  try {
    if (key === SETTINGS_KEY) {
      await sendQueuedSettings(userId);
    } else {
      await sendEntries(entries, userId);
      await dropSettled(entries);
    }
    return true;
  } catch (error) {
    console.warn('queue flush stopped at', table, error);
    const { message } = error as Error;
    logEvent('warn', 'sync-queue', `Warteschlange blockiert bei ${table}: ${message}`);
    if (key === SETTINGS_KEY || !isRefusedForGood(error)) return false;
  }

  if (entries.length === 1) {
    await dropRefused(entries[0]);
    return true;
  }
  // One refused row refuses the whole list.
  const [first, second] = inBatches(entries, Math.ceil(entries.length / 2));
  return (await flushGroup(first, userId)) && flushGroup(second, userId);
}
