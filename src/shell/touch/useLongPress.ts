import { type MouseEvent, type PointerEvent, useEffect, useRef } from 'react';

const LONG_PRESS_MS = 420;
/** Moving further in x or y makes the press a scroll or a drag. */
const LONG_PRESS_MOVE_PX = 10;

/** Handlers to spread on an element. A right click counts as a long press. */
export function useLongPress(onLongPress: () => void, onClick?: () => void) {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const start = useRef<{ x: number; y: number } | null>(null);
  const hasFired = useRef(false);

  function cancel() {
    clearTimeout(timer.current);
    start.current = null;
  }

  useEffect(() => () => clearTimeout(timer.current), []);

  return {
    onPointerDown(event: PointerEvent) {
      cancel();
      hasFired.current = false;
      // `onContextMenu` handles the right button.
      if (event.button !== 0) return;
      start.current = { x: event.clientX, y: event.clientY };
      timer.current = setTimeout(() => {
        hasFired.current = true;
        start.current = null;
        onLongPress();
      }, LONG_PRESS_MS);
    },
    onPointerMove(event: PointerEvent) {
      if (!start.current) return;
      const { x, y } = start.current;
      const distance = Math.max(Math.abs(event.clientX - x), Math.abs(event.clientY - y));
      if (distance > LONG_PRESS_MOVE_PX) cancel();
    },
    onPointerUp: cancel,
    onPointerCancel: cancel,
    onPointerLeave: cancel,
    onClick() {
      if (hasFired.current) hasFired.current = false;
      else onClick?.();
    },
    onContextMenu(event: MouseEvent) {
      event.preventDefault();
      cancel();
      // A long touch causes this event, too, but the timer has already called `onLongPress`.
      if (!hasFired.current) onLongPress();
    },
  };
}
