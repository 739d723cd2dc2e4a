import { useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { isMotionReduced } from '#/shell/hooks/reducedMotion.ts';

/** How much of each neighbouring day shows; the style sheet sizes the columns to match. */
const PEEK_PX = 16;

/** The phone layout's row of days, which snaps from day to day. */
export function useDayScroller(defaultDay: number) {
  const scroller = useRef<HTMLDivElement>(null);
  const [activeDay, setActiveDay] = useState(defaultDay);
  const shownDay = useEffectEvent(() => activeDay);

  useLayoutEffect(() => {
    const row = scroller.current;
    if (!row) return;
    let width = row.clientWidth;
    setActiveDay(defaultDay);
    row.scrollLeft = dayOffset(row, defaultDay);

    const follow = () => {
      // A new width also moves the scroll position, without a swipe of the pupil.
      if (row.clientWidth !== width || dayWidth(row) <= 0) return;
      const day = Math.round((row.scrollLeft + PEEK_PX) / dayWidth(row)) + 1;
      if (row.scrollWidth > width) setActiveDay(Math.min(Math.max(day, 1), 5));
    };
    const sizes = new ResizeObserver(() => {
      if (row.clientWidth === width) return;
      width = row.clientWidth;
      row.scrollLeft = dayOffset(row, shownDay());
    });
    row.addEventListener('scroll', follow, { passive: true });
    sizes.observe(row);
    return () => {
      row.removeEventListener('scroll', follow);
      sizes.disconnect();
    };
  }, [defaultDay]);

  function showDay(day: number): void {
    setActiveDay(day);
    const behavior = isMotionReduced() ? 'instant' : 'smooth';
    scroller.current?.scrollTo({ left: dayOffset(scroller.current, day), behavior });
  }

  return { scroller, activeDay, showDay };
}

function dayWidth(row: HTMLElement): number {
  return row.clientWidth - 2 * PEEK_PX;
}

function dayOffset(row: HTMLElement, day: number): number {
  return Math.max(0, (day - 1) * dayWidth(row) - PEEK_PX);
}
