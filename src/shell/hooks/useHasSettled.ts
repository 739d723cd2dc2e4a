import { useEffect, useState } from 'react';

/** Longer than the pause between the taps of a double tap. */
const SETTLE_MS = 400;

/**
 * False in the first moment after something has appeared or changed place, which `arrangement`
 * tells. The second tap of a double tap would meet whatever has come under the finger.
 */
export function useHasSettled(arrangement: string): boolean {
  const [settled, setSettled] = useState<string | null>(null);
  useEffect(() => {
    const timer = setTimeout(() => setSettled(arrangement), SETTLE_MS);
    return () => clearTimeout(timer);
  }, [arrangement]);
  return settled === arrangement;
}
