import { useRef } from 'react';
import { useDelay } from '#/shell/hooks/useDelay.ts';

const FOCUS_DELAY_MS = 50;

/** Focuses the primary button after a pause: sooner, the Enter that showed it would press it. */
export function useDelayedFocus(cause: number | boolean = true) {
  const element = useRef<HTMLDivElement>(null);
  useDelay(cause, FOCUS_DELAY_MS, () =>
    element.current?.querySelector<HTMLElement>('.primary')?.focus(),
  );
  return element;
}
