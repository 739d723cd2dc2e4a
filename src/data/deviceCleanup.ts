/** What ends the traces of an account on this device outside the database, such as reminders. */
const cleanUps: (() => Promise<unknown>)[] = [];

/** Each area that leaves something on the device says here how it ends. */
export function onDeviceCleanup(cleanUp: () => Promise<unknown>): void {
  cleanUps.push(cleanUp);
}

/** Never fails: one area that cannot clean up must not keep the others from it. */
export async function cleanUpDevice(): Promise<void> {
  for (const { reason } of await failuresOf(cleanUps)) console.warn('cleanUpDevice error:', reason);
}

async function failuresOf(runs: (() => Promise<unknown>)[]): Promise<PromiseRejectedResult[]> {
  const results = await Promise.allSettled(runs.map((run) => run()));
  return results.filter((result) => result.status === 'rejected');
}
