const LONGEST_WAIT_MS = 5000;

/** Waits for a request that never fails, but only 5 s: on a bad network it may take minutes. */
export async function waitBriefly(request: Promise<unknown>): Promise<void> {
  await Promise.race([request, new Promise((done) => setTimeout(done, LONGEST_WAIT_MS))]);
}
