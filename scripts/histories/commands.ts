import { parentPort, workerData } from 'node:worker_threads';
import Dexie from 'dexie';
import { db } from '#/data/clients/database.ts';
import { RECORD_GONE } from '#/data/model/recordGone.ts';
import type { SyncQueueEntry } from '#/data/model/records.ts';
import { RECORD_TABLE_NAMES, RECORD_TABLES } from '#/data/model/recordTables.ts';
import { activeView, listsFromTables } from '#/data/store/core/lists.ts';
import { useAppStore } from '#/data/store/store.ts';
import { pullAndMergeAll, pullsEnded } from '#/data/sync/pull.ts';
import {
  type ConfirmedChange,
  clearFaults,
  cutLiveChannel,
  type DeviceStart,
  freezeNetwork,
  moveClock,
  orderFault,
  refusedIds,
  type SavedDevice,
  savedStorage,
  setOnline,
} from './conditions.ts';
import { sharedSettings } from './sharedSettings.ts';

export interface Command {
  name: keyof typeof COMMANDS;
  /** A random number that selects the record to change, or the new value. */
  pick?: number;
  text?: string;
}

const PASSWORD = 'Geheim-123';
const store = useAppStore.getState;
const confirmed: ConfirmedChange[] = [...((workerData as DeviceStart).saved?.confirmed ?? [])];
let refusalsMadeUpFor = 0;

const COMMANDS = {
  async signUp(_: number, email: string) {
    await store().load();
    await store().addSubject(subject('Mathematik'));
    await store().setSettings({ onboarded: true });
    return store().signUp(email, PASSWORD);
  },
  async signIn(_: number, email: string) {
    await store().load();
    return store().signIn(email, PASSWORD);
  },
  signOut: () => store().signOut(),
  addSubject: (_: number, text: string) => store().addSubject(subject(text)),
  changeSubject: (pick: number, name: string) =>
    withOne(store().subjects, pick, ({ id }) => store().updateSubject(id, { name })),
  deleteSubject: (pick: number) =>
    withOne(store().subjects, pick, ({ id }) => store().deleteSubject(id)),
  addGrade: (pick: number, title: string) =>
    withOne(store().subjects, pick, ({ id: subjectId }) =>
      store().addGrade({ subjectId, title, value: (pick % 6) + 1, kind: 'muendlich', date: 0 }),
    ),
  changeGrade: (pick: number) =>
    withOne(store().grades, pick, ({ id }) => store().updateGrade(id, { value: (pick % 6) + 1 })),
  deleteGrade: (pick: number) => withOne(store().grades, pick, ({ id }) => store().deleteGrade(id)),
  addTask: (_: number, title: string) =>
    store().addTask({ title, kind: 'todo', done: false, priority: 2 }),
  changeTask: (pick: number, description: string) =>
    withOne(store().tasks, pick, ({ id }) => store().updateTask(id, { description })),
  deleteTask: (pick: number) => withOne(store().tasks, pick, ({ id }) => store().deleteTask(id)),
  undo: (pick: number) =>
    withOne(store().undoHistory.slice(0, 5), pick, ({ id }) => store().undoHistoryEntry(id)),
  importDeck: (pick: number, name: string) => {
    const cards = Array.from({ length: pick % 30 }, (_, index) => ({
      front: `${name} ${index}`,
      back: 'Antwort',
    }));
    return store().importDeck({ version: 1, kind: 'merkheft-deck', name, cards });
  },
  deleteDeck: (pick: number) => withOne(store().decks, pick, ({ id }) => store().deleteDeck(id)),
  changeSettings: (pick: number) => store().setSettings({ customHue: pick % 360 }),
  changeGrading: (pick: number) =>
    store().setGradingConfig({ enabledBuiltinKinds: [pick % 2 ? 'muendlich' : 'projekt'] }),
  pull: () => store().syncNow(),
  returnToPage: () => store().pullFromCloud(true),
  wait: (pick: number) => sleep(pick % 60),
  goOffline: () => setOnline(false),
  goOnline: () => setOnline(true),
  cutLiveChannel,
  loseAnswer: () => orderFault('lose answer'),
  refuse: () => orderFault('refuse'),
  moveClock: (pick: number) => moveClock(((pick % 11) - 5) * 60_000),

  /** Ends all faults, and lets the device fetch what it has missed. */
  async settle(_: number, email: string) {
    clearFaults();
    setOnline(true);
    if (!store().authUser) await store().signIn(email, PASSWORD);
    await pullsEnded();
    // Only a full pull sends refused records again. If none were refused, it must not run: it also
    // sends changes that should be in the queue but are not, and would hide that bug. `pullsEnded`
    // comes first, because `pullAndMergeAll` would only join a pull that is still under way.
    if (refusalsMadeUpFor < refusedIds.length) {
      refusalsMadeUpFor = refusedIds.length;
      await pullAndMergeAll(store().authUser?.id as string);
    }
    await store().pullFromCloud(true);
  },
  async stop(): Promise<SavedDevice> {
    freezeNetwork();
    return { storage: savedStorage(), ...(await readDevice()), refusedIds };
  },
  syncState: async () => ({ status: store().syncStatus, waiting: await db.syncQueue.count() }),
  changes: () => ({ confirmed, refusedIds }),
  syncedRecords,
  staleLists,
};

await restore((workerData as DeviceStart).saved);
watchConfirmedChanges();

parentPort?.on('message', async ({ id, command }: { id: number; command: Command }) => {
  const { name, pick = 0, text = '' } = command;
  try {
    const result = await (COMMANDS[name] as (pick: number, text: string) => unknown)(pick, text);
    parentPort?.postMessage({ id, result: structuredClone(result) });
  } catch (error) {
    parentPort?.postMessage({ id, error: String((error as Error).stack) });
  }
});

function subject(name: string) {
  return { name, color: '#3b82f6', category: 'nebenfach', system: 'deutschland' } as const;
}

function sleep(ms: number): Promise<void> {
  return new Promise((done) => setTimeout(done, ms));
}

/** Sorts by name or title, not by random id: `pick` must select the same record in every run. */
async function withOne<T extends { id: string; name?: string; title?: string }>(
  records: T[],
  pick: number,
  act: (record: T) => unknown,
): Promise<void> {
  const textOf = ({ name, title }: T) => name ?? title ?? '';
  const sorted = records.toSorted((a, b) => textOf(a).localeCompare(textOf(b)));
  try {
    if (sorted.length > 0) await act(sorted[pick % sorted.length]);
  } catch (error) {
    // A record that another device has deleted is still in the state for a moment.
    if ((error as Error).message !== RECORD_GONE) throw error;
  }
}

/** Watches the sync queue, to which each change is added in the transaction that stores it. */
function watchConfirmedChanges(): void {
  const note = (entry: SyncQueueEntry) => {
    const { key, op, data, queuedAt, table } = entry;
    if (table === 'user_settings') return;
    const isDeletion = op === 'delete';
    const changedAt = isDeletion ? queuedAt : ((data as { updatedAt?: number }).updatedAt ?? 0);
    confirmed.push({ key, isDeletion, changedAt, record: data });
  };
  db.syncQueue.hook('creating', (_key, entry) => note(entry));
  db.syncQueue.hook('updating', (changes, _key, entry) => {
    // The changes name paths, such as "data.updatedAt".
    const changed = structuredClone(entry);
    for (const [path, value] of Object.entries(changes)) Dexie.setByKeyPath(changed, path, value);
    note(changed);
  });
}

/** The database at one moment, and the changes that it had confirmed until then. */
async function readDevice(): Promise<Pick<SavedDevice, 'tables' | 'confirmed'>> {
  return db.transaction('r', db.tables, async () => {
    const rows = await Promise.all(db.tables.map((table) => table.toArray()));
    const tables = Object.fromEntries(db.tables.map(({ name }, index) => [name, rows[index]]));
    return { tables, confirmed: [...confirmed] };
  });
}

async function restore(saved: SavedDevice | null): Promise<void> {
  await db.open();
  for (const [name, rows] of Object.entries(saved?.tables ?? {}))
    await db.table(name).bulkPut(rows);
}

/** Every record that is synchronised, by table and id. */
async function syncedRecords(): Promise<Record<string, unknown>> {
  const records: Record<string, unknown> = {};
  for (const name of RECORD_TABLE_NAMES) {
    const { cloud } = RECORD_TABLES[name];
    if (!cloud) continue;
    for (const record of await db.table(name).toArray()) records[`${cloud}|${record.id}`] = record;
  }
  records.settings = sharedSettings(await db.settings.get('app'));
  return records;
}

/** The lists of the state that differ from what the database holds. */
async function staleLists(): Promise<object[]> {
  const stored = await Promise.all(RECORD_TABLE_NAMES.map((name) => db.table(name).toArray()));
  const tables = Object.fromEntries(RECORD_TABLE_NAMES.map((name, index) => [name, stored[index]]));
  // Not compared: school periods, which are derived from the school years, and the undo journal, of
  // which the database may still hold old entries that the state no longer shows.
  const {
    schoolPeriods: _,
    undoHistory: __,
    ...lists
  } = listsFromTables(store(), tables, activeView(store()));
  const names = Object.keys(lists) as (keyof typeof lists)[];
  return names.flatMap((name) => {
    const [shown, stored] = [store()[name], lists[name]] as object[][];
    const [onlyShown, onlyStored] = [without(shown, stored), without(stored, shown)];
    const isSame = shown.length === stored.length && onlyShown.length + onlyStored.length === 0;
    return isSame ? [] : [{ name, onlyShown, onlyStored }];
  });
}

/** Compares by identity, because `listsFromTables` reuses the objects of unchanged records. */
function without(records: object[], others: object[]): object[] {
  const known = new Set(others);
  return records.filter((record) => !known.has(record));
}
