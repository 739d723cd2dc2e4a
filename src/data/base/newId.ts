import { now } from './clock.ts';

export function newId(): string {
  // Pages that were not loaded over a secure connection have no UUID generator.
  if (typeof crypto !== 'undefined' && 'randomUUID' in crypto) return crypto.randomUUID();
  return `id-${Math.random().toString(36).slice(2)}${now().toString(36)}`;
}

/** Exactly `length` random digits and lower-case letters; `length` must be at most 10. */
export function randomBase36(length: number): string {
  return Math.random()
    .toString(36)
    .slice(2, 2 + length)
    .padEnd(length, '0');
}
