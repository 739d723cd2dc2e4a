import { useRef } from 'react';
import { useDelay } from '#/shell/hooks/useDelay.ts';

/** Without this pause, the Enter key that made the button appear would also press it. */
const FOCUS_DELAY_MS = 50;

/** Focuses the primary button after a short pause. */
export function useDelayedFocus(cause: number | boolean = true) {
  const element = useRef<HTMLDivElement>(null);
  useDelay(cause, FOCUS_DELAY_MS, () =>
    element.current?.querySelector<HTMLElement>('.primary')?.focus(),
  );
  return element;
}
