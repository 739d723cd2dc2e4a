import { db } from '#/data/clients/database.ts';
import { clearLocalDatabase } from '#/data/demo/demoModeService.ts';
import { RECORD_TABLE_NAMES } from '#/data/model/recordTables.ts';
import type { AppData } from '#/data/store/core/types.ts';
import { UNDO_MAX_ENTRIES } from '#/data/store/core/undo.ts';
import { useAppStore } from '#/data/store/store.ts';
import { buildGrade, buildSubject, buildTask } from '#/testing/buildRecords.ts';
import { fullPupil } from '../fullPupil.ts';
import { median, time } from './figures.ts';

/** Medians in milliseconds. */
interface LoadTimes {
  /** Parallel reads of the tables that the store loads, without checking the rows. */
  bareReads: number;
  /** The first load, into an empty state, as when the app starts. */
  first: number;
  second: number;
}

/** Medians in milliseconds, from the call until the state differs. */
interface ActionTimes {
  tickTask: number;
  addGrade: number;
}

interface StoreFigures {
  loads: LoadTimes;
  /** Lists that a second load replaced although nothing was different. */
  replacedLists: string[];
  empty: ActionTimes;
  full: ActionTimes;
}

declare global {
  var measureStore: () => Promise<StoreFigures>;
}

const LOAD_ROUNDS = 9;

const store = useAppStore.getState;

globalThis.measureStore = async () => {
  const empty = await measureActions();
  await clearLocalDatabase();
  await db.transaction('rw', db.tables, async () => {
    for (const [table, records] of Object.entries(fullPupil(Date.now()))) {
      await db.table(table).bulkPut(records);
    }
  });
  const loads = await measureLoads();

  const before = store();
  await store().load();
  const names = Object.keys(before) as (keyof AppData)[];
  const replacedLists = names.filter((name) => before[name] !== store()[name]);
  return { loads, replacedLists, empty, full: await measureActions() };
};

/** Each round measures all three figures, so that other work of the machine slows them equally. */
async function measureLoads(): Promise<LoadTimes> {
  const bareReads: number[] = [];
  const first: number[] = [];
  const second: number[] = [];
  for (let round = 0; round < LOAD_ROUNDS; round += 1) {
    bareReads.push(await time(readEverything));
    useAppStore.setState(useAppStore.getInitialState(), true);
    first.push(await time(store().load));
    second.push(await time(store().load));
  }
  return { bareReads: median(bareReads), first: median(first), second: median(second) };
}

async function measureActions(): Promise<ActionTimes> {
  const subject = await store().addSubject(buildSubject());
  const task = await store().addTask(buildTask());
  const addGrade = () => store().addGrade(buildGrade({ subjectId: subject.id }));
  return {
    tickTask: await timeToState('tasks', () => store().toggleTask(task.id)),
    addGrade: await timeToState('grades', addGrade),
  };
}

async function readEverything(): Promise<void> {
  const names = RECORD_TABLE_NAMES.filter((name) => name !== 'photos');
  const reads = [...names, 'settings', 'friendTasks'].map((name) => db.table(name).toArray());
  await Promise.all(reads);
}

async function timeToState(list: keyof AppData, action: () => Promise<unknown>): Promise<number> {
  const times: number[] = [];
  // Enough rounds that the undo journal, which every action reads, is full in most of them.
  for (let round = 0; round < 3 * UNDO_MAX_ENTRIES; round += 1) {
    const start = performance.now();
    const stop = useAppStore.subscribe((state, before) => {
      if (state[list] !== before[list]) times.push(performance.now() - start);
    });
    await action();
    stop();
  }
  return median(times);
}
