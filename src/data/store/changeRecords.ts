import { db } from '../database.ts';
import { RECORD_TABLES, type RecordTableName, type RecordTypes } from '../recordTables.ts';
import { pushDeletes, pushRows, queueEntries } from '../sync/push.ts';
import { applyToLists } from './lists.ts';
import { type Reaction, react } from './reactions.ts';
import type { GetState, SetState } from './types.ts';
import { type NewUndoEntry, recordUndoEntry } from './undo.ts';

export type RecordLists = { [Name in RecordTableName]?: RecordTypes[Name][] };
export type RecordIds = { [Name in RecordTableName]?: string[] };

export interface RecordChanges {
  /** Records to create or to replace. */
  put?: RecordLists;
  /** Ids to delete. */
  remove?: RecordIds;
  /** What other areas do about it, such as republishing the shared timetable. */
  reactions?: Reaction[];
  undo?: NewUndoEntry;
}

/**
 * The way of every data action: local tables, state, cloud, other areas, undo journal.
 *
 * `plan` runs inside the transaction over the named tables: what it reads there cannot change
 * before its changes are written, so two quick changes of one record never lose each other. It
 * answers null when there is nothing to do. The result holds the records as they are stored now,
 * with their new stamps.
 *
 * While somebody is signed in, what the cloud must learn is queued in the same transaction, so
 * that a page closed a moment later still sends it.
 */
export async function changeRecords(
  tables: RecordTableName[],
  plan: () => Promise<RecordChanges | null> | RecordChanges | null,
  set: SetState,
  get: GetState,
): Promise<RecordLists> {
  const userId = get().authUser?.id;
  const stored: RecordLists = {};

  const scope = [...tables.map((name) => db.table(name)), db.syncQueue];
  const changes = await db.transaction('rw', scope, async () => {
    const planned = await plan();
    if (!planned) return null;
    for (const name of tables) await writeTable(name, planned, stored);
    if (userId) await db.syncQueue.bulkPut(queueEntries(stored, planned.remove ?? {}));
    return planned;
  });
  if (!changes) return {};

  set((state) => applyToLists(state, stored, changes.remove ?? {}));

  if (userId) pushChanges(stored, changes.remove ?? {}, userId);
  for (const reaction of changes.reactions ?? []) react(reaction);
  if (changes.undo) await recordUndoEntry(changes.undo, set, get);
  return stored;
}

/** Lays a patch over a record; a field whose new value is absent is removed. */
export function withPatch<T extends object>(record: T, patch: Partial<T>): T {
  const entries = Object.entries({ ...record, ...patch });
  return Object.fromEntries(entries.filter(([, value]) => value !== undefined)) as T;
}

async function writeTable<Name extends RecordTableName>(
  name: Name,
  changes: RecordChanges,
  stored: RecordLists,
): Promise<void> {
  const table = db.table<RecordTypes[Name], string>(name);
  const removed = changes.remove?.[name] ?? [];
  const records = (changes.put?.[name] ?? []) as RecordTypes[Name][];
  if (removed.length > 0) await table.bulkDelete(removed);
  if (records.length === 0) return;

  await table.bulkPut(records);
  const written = await table.bulkGet(records.map(({ id }) => id));
  Object.assign(stored, { [name]: written });
}

function pushChanges(stored: RecordLists, removed: RecordIds, userId: string): void {
  for (const name of Object.keys(stored) as RecordTableName[]) {
    const { cloud } = RECORD_TABLES[name];
    if (cloud) void pushRows(cloud, stored[name] ?? [], userId);
  }
  for (const name of Object.keys(removed) as RecordTableName[]) {
    const { cloud } = RECORD_TABLES[name];
    if (cloud) void pushDeletes(cloud, removed[name] ?? [], userId);
  }
}
