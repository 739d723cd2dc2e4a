import { useEffect, useState } from 'react';

/** Longer than the pause between the taps of a double tap. */
const SETTLE_MS = 400;

/**
 * False for a moment after `arrangement`, such as the ids of the listed entries, has changed.
 * Ignore taps meanwhile: the second tap of a double tap would hit whatever has appeared or moved
 * under the finger.
 */
export function useHasSettled(arrangement: string): boolean {
  const [settled, setSettled] = useState<string | null>(null);
  useEffect(() => {
    const timer = setTimeout(() => setSettled(arrangement), SETTLE_MS);
    return () => clearTimeout(timer);
  }, [arrangement]);
  return settled === arrangement;
}
