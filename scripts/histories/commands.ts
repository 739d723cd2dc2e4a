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
  disturbNextWrite,
  freezeNetwork,
  moveClock,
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
let resentRefusals = 0;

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
  returnToPage: pullDelta,
  wait: (pick: number) => sleep(pick % 60),
  goOffline: () => setOnline(false),
  goOnline: () => setOnline(true),
  cutLiveChannel,
  loseAnswer: () => disturbNextWrite('lose answer'),
  refuse: () => disturbNextWrite('refuse records'),
  moveClock: (pick: number) => moveClock(((pick % 11) - 5) * 60_000),

  /** Ends all faults, and lets the device fetch what it has missed. */
  async settle(_: number, email: string) {
    clearFaults();
    setOnline(true);
    if (!store().authUser) await store().signIn(email, PASSWORD);
    await pullsEnded();
    // If a change is missing from the queue, a full pull sends it anyway and hides the bug. So a full
    // pull runs only if refused records have to be sent again.
    if (resentRefusals < refusedIds.length) {
      resentRefusals = refusedIds.length;
      await pullAndMergeAll(store().authUser?.id as string);
    }
    await pullDelta();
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

function pullDelta(): Promise<boolean> {
  return store().pullFromCloud(true);
}

function sleep(ms: number): Promise<void> {
  return new Promise((done) => setTimeout(done, ms));
}

async function withOne<T extends { id: string; name?: string; title?: string }>(
  records: T[],
  pick: number,
  act: (record: T) => unknown,
): Promise<void> {
  // Not by id: ids differ in every run, but a repeated history has to change the same records.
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
  // Loading derives the school periods and drops old undo entries, so these two may differ.
  const names = RECORD_TABLE_NAMES.filter((name) => !/schoolPeriods|undoHistory/.test(name));
  const rows = await Promise.all(names.map((name) => db.table(name).toArray()));
  const tables = Object.fromEntries(names.map((name, index) => [name, rows[index]]));
  const lists = listsFromTables(store(), tables, activeView(store()));
  return (Object.keys(lists) as (keyof typeof lists)[]).flatMap((name) => {
    const [shown, stored] = [store()[name], lists[name]] as object[][];
    // `listsFromTables` reuses the objects of unchanged records.
    const onlyShown = shown.filter((record) => !stored.includes(record));
    const onlyStored = stored.filter((record) => !shown.includes(record));
    const isSame = shown.length === stored.length && onlyShown.length + onlyStored.length === 0;
    return isSame ? [] : [{ name, onlyShown, onlyStored }];
  });
}
