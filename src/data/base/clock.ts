let stoppedAt: number | null = null;

/** The current time in epoch milliseconds, in place of `Date.now()`, so that tests can stop it. */
export function now(): number {
  return stoppedAt ?? Date.now();
}

/**
 * The time of a change that replaces a version of the time `stamp`: later than that, even if this
 * device's clock is slow. A random part of a second is then added, so that two devices with slow
 * clocks don't give different changes the same time: a sync skips what has equal times on both sides.
 */
export function timeAfter(stamp: number, time = now()): number {
  return time > stamp ? time : stamp + 1 + Math.floor(Math.random() * 1000);
}

/** Stops the clock for a test; null lets it run again. */
export function setClock(time: number | null): void {
  stoppedAt = time;
}
