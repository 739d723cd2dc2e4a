import { type RefObject, useEffect, useEffectEvent } from 'react';
import type { SectionBox } from './scrollProgress.ts';

/** Reports where the section is: at once, and on every scroll and resize. */
export function useSectionScroll(
  section: RefObject<HTMLElement | null>,
  onMove: (box: SectionBox) => void,
): void {
  const report = useEffectEvent(() => {
    if (section.current) onMove(section.current.getBoundingClientRect());
  });

  useEffect(() => {
    const listeners = new AbortController();
    for (const type of ['scroll', 'resize']) {
      addEventListener(type, () => report(), { passive: true, signal: listeners.signal });
    }
    report();
    return () => listeners.abort();
  }, []);
}
