import { useEffect, useState } from 'react';
import { isMotionReduced } from '../hooks/reducedMotion.ts';

/** The duration of a dialog's closing animation in the stylesheet. */
export const EXIT_MS = 380;

/** True while open and until the leaving animation is over. */
export function usePresence(open: boolean): boolean {
  const [wasOpen, setWasOpen] = useState(open);
  const [isLeaving, setIsLeaving] = useState(false);
  if (wasOpen !== open) {
    setWasOpen(open);
    setIsLeaving(!open && !isMotionReduced());
  }

  useEffect(() => {
    if (!isLeaving) return;
    const timer = setTimeout(() => setIsLeaving(false), EXIT_MS);
    return () => clearTimeout(timer);
  }, [isLeaving]);

  return open || isLeaving;
}
