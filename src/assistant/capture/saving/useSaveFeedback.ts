import { useEffect, useRef, useState } from 'react';
import { isMotionReduced } from '#/shell/hooks/reducedMotion.ts';
import {
  collapseMs,
  FLIGHT_TOTAL_MS,
  type FlightRecord,
  findFlyTarget,
  measureFlight,
  PILL_COLLAPSE_MS,
  showCatch,
} from './flight.ts';
import type { SavedEntry } from './useSaveDraft.ts';

/**
 * What is shown after a save: the entry's flight to the part of the page that lists it, the
 * highlight there, the undo toast and the confetti.
 */
export function useSaveFeedback() {
  const [flight, setFlight] = useState<FlightRecord | null>(null);
  const [toast, setToast] = useState<SavedEntry | null>(null);
  const [celebrated, setCelebrated] = useState<SavedEntry | null>(null);
  const timers = useRef(new Set<ReturnType<typeof setTimeout>>());
  const flightCount = useRef(0);

  // While a sub-page hides the bar, React ends its effects but keeps its state. Without this
  // cleanup, the animations would play again when the pupil comes back.
  useEffect(
    () => () => {
      for (const timer of timers.current) clearTimeout(timer);
      timers.current.clear();
      setFlight(null);
      setToast(null);
      setCelebrated(null);
    },
    [],
  );

  function after(delayMs: number, action: () => void) {
    timers.current.add(setTimeout(action, delayMs));
  }

  function flyToTarget({ label, color, target: name }: SavedEntry, bar: Element | null) {
    const target = findFlyTarget(name);
    if (!target) return;
    if (!bar || isMotionReduced()) return showCatch(target);

    const started = { id: ++flightCount.current, label, color, ...measureFlight(bar, target) };
    setFlight(started);
    after(collapseMs(started) + FLIGHT_TOTAL_MS, () => {
      showCatch(target);
      setFlight((current) => (current === started ? null : current));
    });
  }

  /** Must be called while the entry's chips are still in the bar: the flight copies them. */
  function show(entry: SavedEntry, bar: Element | null) {
    flyToTarget(entry, bar);
    // The previous toast is only hidden while the pupil types. It would now reappear, and its
    // button would undo the previous entry instead of this one.
    setToast(null);
    after(FLIGHT_TOTAL_MS, () => setToast(entry));
    if (entry.isCelebrated) after(PILL_COLLAPSE_MS + FLIGHT_TOTAL_MS, () => setCelebrated(entry));
  }

  return { flight, toast, celebrated, show, hideToast: () => setToast(null) };
}
