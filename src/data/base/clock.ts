let stoppedAt: number | null = null;

/** The current time in epoch milliseconds, in place of `Date.now()`, so that tests can stop it. */
export function now(): number {
  return stoppedAt ?? Date.now();
}

/** Stops the clock for a test; null lets it run again. */
export function setClock(time: number | null): void {
  stoppedAt = time;
}
