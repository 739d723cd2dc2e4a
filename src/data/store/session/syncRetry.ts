const FIRST_PAUSE_MS = 2000;
const LONGEST_PAUSE_MS = 120_000;

export interface SyncRetry {
  /** Call after a failure: plans a retry, each time after a longer pause, up to two minutes. */
  plan(): void;
  /** Call after a success: the next pause is short again. A retry that is planned still runs. */
  reset(): void;
  stop(): void;
}

/** Calls `retry` after the planned pause, unless offline, and whenever the network returns. */
export function createSyncRetry(retry: () => void): SyncRetry {
  let pauseMs = FIRST_PAUSE_MS;
  let timer: ReturnType<typeof setTimeout> | undefined;

  function run(): void {
    clearTimeout(timer);
    timer = undefined;
    if (globalThis.navigator?.onLine !== false) retry();
  }

  globalThis.addEventListener?.('online', run);
  return {
    plan() {
      if (timer !== undefined) return;
      timer = setTimeout(run, pauseMs);
      pauseMs = Math.min(2 * pauseMs, LONGEST_PAUSE_MS);
    },
    reset() {
      pauseMs = FIRST_PAUSE_MS;
    },
    stop() {
      clearTimeout(timer);
      globalThis.removeEventListener?.('online', run);
    },
  };
}
