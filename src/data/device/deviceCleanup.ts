type CleanUp = () => Promise<unknown>;

let cleanUps: CleanUp[] = [];

/** Sets the functions that remove an account's data outside the database, such as reminders. */
export function connectDeviceCleanup(all: CleanUp[]): void {
  cleanUps = all;
}

/** Never fails: one area that cannot clean up must not keep the others from it. */
export async function cleanUpDevice(): Promise<void> {
  for (const { reason } of await failuresOf(cleanUps)) console.warn('cleanUpDevice error:', reason);
}

async function failuresOf(runs: CleanUp[]): Promise<PromiseRejectedResult[]> {
  const results = await Promise.allSettled(runs.map((run) => run()));
  return results.filter((result) => result.status === 'rejected');
}
