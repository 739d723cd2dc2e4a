const LONGEST_WAIT_MS = 5000;

/** Waits at most 5 s: on a bad network, a request may take minutes. `request` must not reject. */
export function waitBriefly(request: Promise<unknown>): Promise<void> {
  return new Promise((done) => {
    const timer = setTimeout(done, LONGEST_WAIT_MS);
    void request.then(() => {
      clearTimeout(timer);
      done();
    });
  });
}
