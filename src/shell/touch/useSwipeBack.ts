import { useEffect, useEffectEvent } from 'react';
import { isDialogOpen } from '../layers/openDialogs.ts';

const SWIPE_BACK_EDGE_PX = 28;
const SWIPE_BACK_MIN_DISTANCE_PX = 72;
/** Less movement than this has no direction yet. */
const DEAD_ZONE_PX = 8;

/** Elements that use touches themselves, so that a swipe on them does not go back. */
const NOT_THE_PAGE =
  '[data-no-swipe], [data-no-swipe-nav], [data-swipe-row], button, a, input, textarea, select, [role=button]';

/** A swipe to the right from the left edge goes back. */
export function useSwipeBack(enabled: boolean, onBack: () => void): void {
  const goBack = useEffectEvent(onBack);

  useEffect(() => {
    if (!enabled) return;
    let start: { x: number; y: number } | null = null;
    let isSwiping = false;

    function onTouchStart(event: TouchEvent) {
      const touch = event.touches[0];
      isSwiping = false;
      const isPage = !(event.target as Element).closest(NOT_THE_PAGE);
      const isFromEdge = event.touches.length === 1 && touch.clientX <= SWIPE_BACK_EDGE_PX;
      start =
        isFromEdge && isPage && !isDialogOpen() ? { x: touch.clientX, y: touch.clientY } : null;
    }

    function onTouchMove(event: TouchEvent) {
      if (!start) return;
      if (!isSwiping) {
        const { dx, dy } = travel(start, event.touches[0]);
        if (Math.abs(dx) < DEAD_ZONE_PX && Math.abs(dy) < DEAD_ZONE_PX) return;
        isSwiping = dx > Math.abs(dy);
        if (!isSwiping) start = null;
      }
      if (isSwiping) event.preventDefault();
    }

    function onTouchEnd(event: TouchEvent) {
      const from = isSwiping ? start : null;
      reset();
      if (!from) return;
      const { dx, dy } = travel(from, event.changedTouches[0]);
      if (dx >= SWIPE_BACK_MIN_DISTANCE_PX && dx > Math.abs(dy)) goBack();
    }

    function reset() {
      start = null;
      isSwiping = false;
    }

    const passive = { passive: true };
    document.addEventListener('touchstart', onTouchStart, passive);
    // Not passive, because a swipe must keep the page from scrolling.
    document.addEventListener('touchmove', onTouchMove, { passive: false });
    document.addEventListener('touchend', onTouchEnd, passive);
    document.addEventListener('touchcancel', reset, passive);
    return () => {
      document.removeEventListener('touchstart', onTouchStart);
      document.removeEventListener('touchmove', onTouchMove);
      document.removeEventListener('touchend', onTouchEnd);
      document.removeEventListener('touchcancel', reset);
    };
  }, [enabled]);
}

function travel(start: { x: number; y: number }, touch: Touch) {
  return { dx: touch.clientX - start.x, dy: touch.clientY - start.y };
}
