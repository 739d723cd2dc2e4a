import { type MouseEvent, type PointerEvent, useRef } from 'react';
import type { ReviewOutcome } from '#/data/decks/leitner.ts';
import { type DragPoint, swipeOutcome } from './swipe.ts';

/** A shorter movement of the finger is a tap. */
const TAP_SLOP_PX = 10;

type CardPointerEvent = PointerEvent<HTMLElement>;

/** The handlers of a card. A drag only changes the element, so that React renders nothing. */
export function useCardSwipe(
  canSwipe: boolean,
  onTap: () => void,
  onSwipe: (outcome: ReviewOutcome) => void,
) {
  const path = useRef<DragPoint[] | null>(null);
  const hasDragged = useRef(false);

  function release({ currentTarget: card }: CardPointerEvent) {
    path.current = null;
    card.removeAttribute('data-dragging');
    card.style.removeProperty('--drag');
  }

  return {
    onPointerDown(event: CardPointerEvent) {
      if (!event.isPrimary || event.button !== 0) return;
      hasDragged.current = false;
      path.current = canSwipe ? [pointOf(event)] : null;
    },
    onPointerMove(event: CardPointerEvent) {
      if (!path.current || !event.isPrimary) return;
      if (event.buttons === 0) return release(event);
      path.current.push(pointOf(event));
      const offset = event.clientX - path.current[0].x;
      if (!hasDragged.current && Math.abs(offset) < TAP_SLOP_PX) return;

      hasDragged.current = true;
      const card = event.currentTarget;
      card.setPointerCapture(event.pointerId);
      card.toggleAttribute('data-dragging', true);
      card.style.setProperty('--drag', String(offset));
    },
    onPointerUp(event: CardPointerEvent) {
      if (!path.current || !event.isPrimary) return;
      const outcome = hasDragged.current ? swipeOutcome([...path.current, pointOf(event)]) : null;
      release(event);
      if (outcome) onSwipe(outcome);
    },
    onPointerCancel: release,
    onClick({ target }: MouseEvent) {
      if (!hasDragged.current && !(target as Element).closest('button')) onTap();
    },
  };
}

function pointOf(event: CardPointerEvent): DragPoint {
  return { x: event.clientX, timeMs: event.timeStamp };
}
