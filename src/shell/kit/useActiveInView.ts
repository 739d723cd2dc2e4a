import { useEffect, useRef } from 'react';

/** Room beside the chip, so that its neighbour shows that the row goes on. */
const MARGIN_PX = 32;

/** For the `ref` of `Chips`: brings the active chip into view, first and when the value changes. */
export function useActiveInView(value: string) {
  const row = useRef<HTMLDivElement>(null);

  // biome-ignore lint/correctness/useExhaustiveDependencies: the value moves the active chip
  useEffect(() => {
    const chip = row.current?.querySelector('[aria-pressed=true]');
    if (!row.current || !chip) return;
    const view = row.current.getBoundingClientRect();
    const { left, right } = chip.getBoundingClientRect();
    const before = left - view.left - MARGIN_PX;
    const behind = right - view.right + MARGIN_PX;
    // Only sideways: `scrollIntoView` would move the dialog around the row, too.
    if (before < 0) row.current.scrollBy({ left: before, behavior: 'smooth' });
    else if (behind > 0) row.current.scrollBy({ left: behind, behavior: 'smooth' });
  }, [value]);

  return row;
}
