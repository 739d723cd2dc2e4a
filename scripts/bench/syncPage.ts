import { type BackendClient, openBackend } from '#/data/backend.ts';
import { db } from '#/data/database.ts';
import { useAppStore } from '#/data/store/store.ts';
import { SYNCED_TABLES } from '#/data/sync/cloudRows.ts';
import { pullAndMergeAll } from '#/data/sync/pull.ts';

/** In milliseconds; medians where it is not said otherwise. */
export interface SyncTimes {
  /** All rows of the account, received and dropped. */
  bareDownload: number;
  /** The same rows on a device that knows none of them. */
  firstPull: number;
  /** The longest time during a whole synchronisation in which the page answered nothing. */
  longestPause: number;
}

declare global {
  var measureSync: (email: string, password: string) => Promise<SyncTimes>;
}

const ROUNDS = 5;
const ROWS_PER_PAGE = 1000;

globalThis.measureSync = async (email, password) => {
  const backend = (await openBackend()) as BackendClient;
  const { data } = await backend.auth.signInWithPassword({ email, password });
  const userId = data.user?.id as string;

  const bareDownloads: number[] = [];
  const firstPulls: number[] = [];
  for (let round = 0; round < ROUNDS; round += 1) {
    bareDownloads.push(await time(() => downloadAll(backend, userId)));
    await db.delete({ disableAutoOpen: false });
    await db.open();
    firstPulls.push(await time(() => pullAndMergeAll(userId)));
  }

  await db.delete({ disableAutoOpen: false });
  const { load, syncNow } = useAppStore.getState();
  await load();
  useAppStore.setState({ authUser: { id: userId, email } });
  const longestPause = await longestPauseDuring(syncNow);
  return { bareDownload: median(bareDownloads), firstPull: median(firstPulls), longestPause };
};

async function downloadAll(backend: BackendClient, userId: string): Promise<void> {
  const downloads = SYNCED_TABLES.map(async (table) => {
    let received = ROWS_PER_PAGE;
    for (let start = 0; received === ROWS_PER_PAGE; start += ROWS_PER_PAGE) {
      const rows = backend.from(table).select('data, server_updated_at').eq('user_id', userId);
      const { data } = await rows.order('id').range(start, start + ROWS_PER_PAGE - 1);
      received = data?.length ?? 0;
    }
  });
  await Promise.all(downloads);
}

/** A tap is answered when the page comes to its next task. */
async function longestPauseDuring(work: () => Promise<void>): Promise<number> {
  const { port1, port2 } = new MessageChannel();
  let longest = 0;
  let last = performance.now();
  port1.onmessage = () => {
    const now = performance.now();
    longest = Math.max(longest, now - last);
    last = now;
    port2.postMessage(null);
  };
  port2.postMessage(null);
  await work();
  port1.close();
  return longest;
}

async function time(work: () => Promise<unknown>): Promise<number> {
  const start = performance.now();
  await work();
  return performance.now() - start;
}

function median(values: number[]): number {
  return values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)];
}
