import { useRef } from 'react';
import { useDelay } from '#/shell/hooks/useDelay.ts';

const FOCUS_DELAY_MS = 50;

/** Focuses the primary button in the element, once the key that made it appear is through. */
export function useDelayedFocus(cause: number | boolean = true) {
  const element = useRef<HTMLDivElement>(null);
  useDelay(cause, FOCUS_DELAY_MS, () =>
    element.current?.querySelector<HTMLElement>('.primary')?.focus(),
  );
  return element;
}
