import { type ReactNode, useEffect, useRef } from 'react';
import { dragWithMouse } from '#/shell/kit/dragWithMouse.ts';
import { wheelToHorizontalScroll } from '#/shell/kit/wheelToHorizontalScroll.ts';

/** A mouse that moves less than this between press and release still selects the tile below it. */
const TAP_RADIUS_PX = 5;

/** A row of tiles that can be swiped, dragged with the mouse and scrolled with the wheel. */
export function ThemeStrip({ children }: { children: ReactNode }) {
  const strip = useRef<HTMLDivElement>(null);

  useEffect(() => {
    const row = strip.current;
    const active = row?.querySelector<HTMLElement>('[aria-pressed=true]');
    if (!row || !active) return;
    // `scrollIntoView` would also scroll the page vertically.
    const left = active.offsetLeft + active.offsetWidth / 2 - row.clientWidth / 2;
    row.scrollTo({ left, behavior: 'smooth' });
  }, []);

  return (
    <div
      ref={strip}
      className="theme-strip"
      data-swipe-row=""
      onWheel={wheelToHorizontalScroll}
      onPointerDown={({ nativeEvent, currentTarget }) =>
        dragWithMouse(nativeEvent, currentTarget, tileStep(currentTarget), TAP_RADIUS_PX)
      }
    >
      {children}
    </div>
  );
}

/** The distance between the starts of two neighbouring tiles. */
function tileStep(row: HTMLElement): number {
  const [first, second] = row.querySelectorAll<HTMLElement>(':scope > *');
  return second.offsetLeft - first.offsetLeft;
}
