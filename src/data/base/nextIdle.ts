const LONGEST_WAIT_MS = 500;

/** Resolves once the browser has drawn the page and handled all taps, at most half a second later. */
export function nextIdle(): Promise<void> {
  return new Promise((done) => {
    // WebKit has no idle callback, so a fixed pause has to do.
    if (typeof requestIdleCallback === 'undefined') setTimeout(done, LONGEST_WAIT_MS / 2);
    else requestIdleCallback(() => done(), { timeout: LONGEST_WAIT_MS });
  });
}
