import { db } from '../database.ts';
import { RECORD_TABLES, type RecordTableName, type RecordTypes } from '../recordTables.ts';
import type { SyncQueueEntry, UndoEntry } from '../records.ts';
import { pushDeletes, pushRows, queueEntries } from '../sync/push.ts';
import { applyToLists } from './lists.ts';
import { type Reaction, react } from './reactions.ts';
import type { GetState, SetState } from './types.ts';
import { recordUndoEntry } from './undo.ts';

export type NewUndoEntry = Omit<UndoEntry, 'id' | 'createdAt' | 'updatedAt'>;

export type RecordLists = { [Name in RecordTableName]?: RecordTypes[Name][] };

export interface RecordChanges {
  /** Records to create or to replace. */
  put?: RecordLists;
  /** Ids to delete. */
  remove?: { [Name in RecordTableName]?: string[] };
  /** What other areas do about it, such as republishing the shared timetable. */
  reactions?: Reaction[];
  undo?: NewUndoEntry;
}

/**
 * The way of every data action: local tables, state, cloud, other areas, undo journal.
 * Answers the records as they are stored now, with their new stamps.
 *
 * While somebody is signed in, what the cloud must learn is queued in the same transaction, so
 * that a page closed a moment later still sends it.
 */
export async function changeRecords(
  changes: RecordChanges,
  set: SetState,
  get: GetState,
): Promise<RecordLists> {
  const userId = get().authUser?.id;
  const { put = {}, remove = {} } = changes;
  const names = [...new Set([...Object.keys(put), ...Object.keys(remove)])] as RecordTableName[];

  const stored: RecordLists = {};
  let queued: SyncQueueEntry[] = [];
  await db.transaction('rw', [...names.map((name) => db.table(name)), db.syncQueue], async () => {
    for (const name of names) {
      const records = put[name] ?? [];
      const table = db.table(name);
      if (remove[name]?.length) await table.bulkDelete(remove[name]);
      if (records.length === 0) continue;
      await table.bulkPut(records);
      stored[name] = await table.bulkGet(records.map(({ id }) => id));
    }
    if (userId) {
      queued = queueEntries(stored, remove);
      await db.syncQueue.bulkPut(queued);
    }
  });

  set((state) => applyToLists(state, stored, remove));

  if (userId) {
    for (const name of names) {
      const { cloud } = RECORD_TABLES[name];
      if (!cloud) continue;
      if (stored[name]?.length) void pushRows(cloud, stored[name], userId);
      if (remove[name]?.length) void pushDeletes(cloud, remove[name], userId);
    }
  }
  for (const reaction of changes.reactions ?? []) react(reaction, get);
  if (changes.undo) await recordUndoEntry(changes.undo, set, get);
  return stored;
}

/**
 * Lays a patch over a stored record; a field whose new value is absent is removed from it.
 * Null when there is no such record.
 */
export async function patchedRecord<Name extends RecordTableName>(
  name: Name,
  id: string,
  patch: Partial<RecordTypes[Name]>,
): Promise<{ before: RecordTypes[Name]; after: RecordTypes[Name] } | null> {
  const before: RecordTypes[Name] | undefined = await db.table(name).get(id);
  if (!before) return null;
  return { before, after: withPatch(before, patch) };
}

export function withPatch<T extends object>(record: T, patch: Partial<T>): T {
  const entries = Object.entries({ ...record, ...patch });
  return Object.fromEntries(entries.filter(([, value]) => value !== undefined)) as T;
}
