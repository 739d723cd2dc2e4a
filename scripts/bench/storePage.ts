import { db } from '#/data/database.ts';
import { RECORD_TABLE_NAMES } from '#/data/recordTables.ts';
import { useAppStore } from '#/data/store/store.ts';
import type { AppData } from '#/data/store/types.ts';
import { fullPupil } from '../fullPupil.ts';

/** Medians in milliseconds. */
export interface StoreTimes {
  /** Every table, read at once and not looked at. */
  bareReads: number;
  load: number;
  /** From the call until the state differs. */
  tickTask: number;
  addGrade: number;
  /** Lists that a second load replaced although nothing was different. */
  replacedLists: string[];
}

declare global {
  var measureStore: () => Promise<StoreTimes>;
}

const ROUNDS = 9;

globalThis.measureStore = async () => {
  const pupil = fullPupil(Date.now());
  await db.transaction('rw', db.tables, async () => {
    for (const [table, records] of Object.entries(pupil)) await db.table(table).bulkPut(records);
  });
  const store = useAppStore.getState;
  await store().load();

  const bareReads: number[] = [];
  const loads: number[] = [];
  const before = store();
  for (let round = 0; round < ROUNDS; round += 1) {
    bareReads.push(await time(readEverything));
    loads.push(await time(() => store().load()));
  }
  const after = store();
  const names = Object.keys(before) as (keyof AppData)[];

  const [task] = store().tasks;
  const [subject] = store().subjects;
  const grade = { subjectId: subject.id, value: 2, kind: 'muendlich', date: Date.now() };
  return {
    bareReads: median(bareReads),
    load: median(loads),
    tickTask: await timeToState('tasks', () => store().toggleTask(task.id)),
    addGrade: await timeToState('grades', () => store().addGrade(grade)),
    replacedLists: names.filter((name) => before[name] !== after[name]),
  };
};

async function readEverything(): Promise<void> {
  const names = RECORD_TABLE_NAMES.filter((name) => name !== 'photos');
  const reads = [...names, 'settings', 'friendTasks'].map((name) => db.table(name).toArray());
  await Promise.all(reads);
}

async function timeToState(list: keyof AppData, action: () => Promise<unknown>): Promise<number> {
  const times: number[] = [];
  for (let round = 0; round < ROUNDS; round += 1) {
    const start = performance.now();
    const stop = useAppStore.subscribe((state, before) => {
      if (state[list] !== before[list]) times.push(performance.now() - start);
    });
    await action();
    stop();
  }
  return median(times);
}

async function time(work: () => Promise<void>): Promise<number> {
  const start = performance.now();
  await work();
  return performance.now() - start;
}

function median(values: number[]): number {
  return values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)];
}
