import { readStoredJson, removeStored, writeStored } from './deviceStorage.ts';

const REPLACEMENT_KEY = 'pultino:replacement';

/** An account whose planner is being replaced by the one on this device. */
interface Replacement {
  userId: string;
  /** The server time of the latest change that is replaced; other devices may go on. */
  since?: string;
}

/**
 * Notes that a replacement has begun, or with null that it is complete. If the page is closed in
 * between, the next sync goes on with it instead of joining both planners.
 */
export function noteReplacement(replacement: Replacement | null): void {
  if (replacement) writeStored(REPLACEMENT_KEY, JSON.stringify(replacement));
  else removeStored(REPLACEMENT_KEY);
}

export function pendingReplacement(userId: string): Replacement | null {
  const replacement = readStoredJson(REPLACEMENT_KEY) as Replacement | null;
  return replacement?.userId === userId ? replacement : null;
}
