const LONGEST_WAIT_MS = 5000;

/** Waits for a request that never fails, but only 5 s: on a bad network it may take minutes. */
export function waitBriefly(request: Promise<unknown>): Promise<void> {
  return new Promise((done) => {
    const timer = setTimeout(done, LONGEST_WAIT_MS);
    void request.then(() => {
      clearTimeout(timer);
      done();
    });
  });
}
