import { parentPort, workerData } from 'node:worker_threads';
import { db } from '#/data/database.ts';
import type { SyncQueueEntry } from '#/data/records.ts';
import { RECORD_TABLE_NAMES, RECORD_TABLES, type RecordTableName } from '#/data/recordTables.ts';
import { useAppStore } from '#/data/store/store.ts';
import {
  type ConfirmedChange,
  clearFaults,
  cutLiveChannel,
  type DeviceStart,
  freezeNetwork,
  moveClock,
  orderFault,
  type SavedDevice,
  savedStorage,
  setOnline,
} from './conditions.ts';

export interface Command {
  name: keyof typeof COMMANDS;
  /** Chooses a record, and makes texts differ. */
  pick?: number;
  text?: string;
}

const PASSWORD = 'Geheim-123';
const store = useAppStore.getState;
const confirmed: ConfirmedChange[] = [...((workerData as DeviceStart).saved?.confirmed ?? [])];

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
  addSubject: (_: number, text: string) => store().addSubject(subject(text)),
  changeSubject: (pick: number, name: string) =>
    withOne(store().subjects, pick, ({ id }) => store().updateSubject(id, { name })),
  deleteSubject: (pick: number) =>
    withOne(store().subjects, pick, ({ id }) => store().deleteSubject(id)),
  addGrade: (pick: number) =>
    withOne(store().subjects, pick, ({ id }) =>
      store().addGrade({ subjectId: id, value: (pick % 6) + 1, kind: 'muendlich', date: 0 }),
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
  pull: () => store().syncNow(),
  returnToPage: () => store().pullFromCloud(true),
  wait: (pick: number) => new Promise((done) => setTimeout(done, pick % 60)),
  goOffline: () => setOnline(false),
  goOnline: () => setOnline(true),
  cutLiveChannel,
  loseAnswer: () => orderFault('lose answer'),
  refuse: () => orderFault('refuse'),
  moveClock: (pick: number) => moveClock(((pick % 11) - 5) * 60_000),

  /** Everything is in order again, and the device agrees with the account. */
  async settle() {
    clearFaults();
    setOnline(true);
    await store().syncNow();
    // What the app tidied up meanwhile is sent in the background.
    for (let tries = 0; tries < 100 && (await db.syncQueue.count()) > 0; tries++) {
      await new Promise((done) => setTimeout(done, 20));
    }
    return { status: store().syncStatus, waiting: await db.syncQueue.count() };
  },
  async stop(): Promise<SavedDevice> {
    freezeNetwork();
    return { storage: savedStorage(), ...(await readDevice()) };
  },
  confirmedChanges: () => confirmed,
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

async function withOne<T>(records: T[], pick: number, act: (record: T) => unknown): Promise<void> {
  if (records.length > 0) await act(records[pick % records.length]);
}

/** Every change passes the queue, in the transaction that stores it. */
function watchConfirmedChanges(): void {
  const note = (entry: SyncQueueEntry) => {
    const { key, op, data, queuedAt, table } = entry;
    if (table === 'user_settings') return;
    const isDeletion = op === 'delete';
    const changedAt = isDeletion ? queuedAt : ((data as { updatedAt?: number }).updatedAt ?? 0);
    confirmed.push({ key, isDeletion, changedAt, record: data });
  };
  db.syncQueue.hook('creating', (_key, entry) => note(entry));
  db.syncQueue.hook('updating', (changes, _key, entry) => note({ ...entry, ...changes }));
}

/** One moment of the database, and what it had confirmed until then. */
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

/** Every record that the account shares, by table and id. */
async function syncedRecords(): Promise<Record<string, unknown>> {
  const records: Record<string, unknown> = {};
  for (const name of RECORD_TABLE_NAMES) {
    const { cloud } = RECORD_TABLES[name];
    if (!cloud) continue;
    for (const record of await db.table(name).toArray()) records[`${cloud}|${record.id}`] = record;
  }
  return records;
}

/** The lists of the state that a new start would show differently. */
async function staleLists(): Promise<string[]> {
  const names = RECORD_TABLE_NAMES.flatMap((name) => listNames(name));
  const read = () => names.map((name) => sorted(store()[name as 'subjects']));
  const before = read();
  await store().load();
  const after = read();
  return names.filter((_, index) => before[index] !== after[index]);
}

function listNames(name: RecordTableName): string[] {
  const lists: { name: string }[] = RECORD_TABLES[name].lists;
  return lists.map((list) => list.name);
}

function sorted(records: { id: string }[]): string {
  return JSON.stringify([...records].sort((a, b) => (a.id < b.id ? -1 : 1)));
}
