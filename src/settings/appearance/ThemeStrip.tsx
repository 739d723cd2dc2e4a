import { type ReactNode, useEffect, useRef } from 'react';
import { dragWithMouse } from '#/shell/kit/dragWithMouse.ts';
import { wheelToHorizontalScroll } from '#/shell/kit/wheelToHorizontalScroll.ts';

/** A mouse that moves less than this still taps the tile below it. */
const TAP_RADIUS_PX = 5;

/** Tiles in one row: fingers swipe it, a mouse drags it, the wheel moves it. */
export function ThemeStrip({ children }: { children: ReactNode }) {
  const strip = useRef<HTMLDivElement>(null);

  useEffect(() => {
    const row = strip.current;
    const active = row?.querySelector<HTMLElement>('[aria-pressed=true]');
    if (!row || !active) return;
    // Only sideways: `scrollIntoView` would move the page, too.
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

/** From the start of one tile to that of the next. */
function tileStep(row: HTMLElement): number {
  const [first, second] = row.querySelectorAll<HTMLElement>(':scope > *');
  return second.offsetLeft - first.offsetLeft;
}
