const LONGEST_WAIT_MS = 500;

/** Resolves once what the pupil sees is drawn and their taps are answered. */
export function nextIdle(): Promise<void> {
  return new Promise((done) => {
    // WebKit has no idle callback.
    if (typeof requestIdleCallback === 'undefined') setTimeout(done, LONGEST_WAIT_MS / 2);
    else requestIdleCallback(() => done(), { timeout: LONGEST_WAIT_MS });
  });
}
