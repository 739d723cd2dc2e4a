type CleanUp = () => Promise<unknown>;

let cleanUps: CleanUp[] = [];

/** Sets the functions that remove an account's data outside the database, such as reminders. */
export function connectDeviceCleanup(all: CleanUp[]): void {
  cleanUps = all;
}

/** Calls every connected clean-up function; an error in one does not prevent the others. */
export async function cleanUpDevice(): Promise<void> {
  for (const result of await Promise.allSettled(cleanUps.map((cleanUp) => cleanUp()))) {
    if (result.status === 'rejected') console.warn('cleanUpDevice error:', result.reason);
  }
}
