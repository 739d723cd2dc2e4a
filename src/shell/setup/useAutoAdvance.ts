import { useEffect, useRef } from 'react';

/** Long enough to see what was chosen. */
const ADVANCE_MS = 180;

/** For screens that need only one tap: the returned function advances once, a moment later. */
export function useAutoAdvance(advance: () => void): () => void {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  return () => {
    clearTimeout(timer.current);
    timer.current = setTimeout(advance, ADVANCE_MS);
  };
}
