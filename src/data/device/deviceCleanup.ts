type CleanUp = () => Promise<unknown>;

let cleanUps: CleanUp[] = [];

/** Sets what removes an account's traces outside the database, such as scheduled reminders. */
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
