import { useRef } from 'react';
import { useDelay } from '#/shell/hooks/useDelay.ts';

const FOCUS_DELAY_MS = 50;

/** Focuses the element's primary button, with a delay: the key that showed it must not press it. */
export function useDelayedFocus(cause: number | boolean = true) {
  const element = useRef<HTMLDivElement>(null);
  useDelay(cause, FOCUS_DELAY_MS, () =>
    element.current?.querySelector<HTMLElement>('.primary')?.focus(),
  );
  return element;
}
