import { useRef } from 'react';
import { useDelay } from '#/shell/hooks/useDelay.ts';

/** Without this pause, the Enter key that made the button appear would also press it. */
const FOCUS_DELAY_MS = 50;

/** After a short pause, focuses the primary button inside the element with the returned ref. */
export function useDelayedFocus(cause: string | boolean = true) {
  const element = useRef<HTMLDivElement>(null);
  useDelay(cause, FOCUS_DELAY_MS, () =>
    element.current?.querySelector<HTMLElement>('.primary')?.focus(),
  );
  return element;
}
