import { useEffect, useRef, useState } from 'react';

const FOCUSABLE =
  'button:enabled, a[href], input:enabled, select:enabled, textarea:enabled, [tabindex="0"]';

/**
 * Keeps the focus inside the panel while active and gives it back afterwards. It starts on the
 * element marked `data-autofocus`, else on the first.
 */
export function useFocusTrap<Panel extends HTMLElement>(active: boolean) {
  const panel = useRef<Panel>(null);
  // Read while rendering: an input with `autoFocus` has taken the focus before any effect runs.
  const [opening, setOpening] = useState(() => ({ active, opener: document.activeElement }));
  if (opening.active !== active) setOpening({ active, opener: document.activeElement });
  const { opener } = opening;

  useEffect(() => {
    if (!active) return;
    const ownPanel = panel.current;

    const frame = requestAnimationFrame(() => {
      if (panel.current?.contains(document.activeElement)) return;
      const start = panel.current?.querySelector<HTMLElement>('[data-autofocus]');
      (start ?? focusableIn(panel.current)[0])?.focus();
    });
    const keepInside = (event: KeyboardEvent) => {
      if (event.key === 'Tab' && isTopmost(panel.current)) moveFocus(event, panel.current);
    };
    document.addEventListener('keydown', keepInside);

    return () => {
      cancelAnimationFrame(frame);
      document.removeEventListener('keydown', keepInside);
      // A dialog that opens in place of this one keeps the focus that it has taken.
      const focusedPanel = document.activeElement?.closest('[role=dialog]');
      if (focusedPanel && focusedPanel !== ownPanel) return;
      if (opener instanceof HTMLElement) opener.focus({ preventScroll: true });
    };
  }, [active, opener]);

  return panel;
}

function moveFocus(event: KeyboardEvent, panel: HTMLElement | null) {
  const focusable = focusableIn(panel);
  const focused = document.activeElement;
  const isOutside = !panel?.contains(focused);
  const first = focusable[0];
  const last = focusable.at(-1);
  if (event.shiftKey ? focused === first || isOutside : focused === last || isOutside) {
    event.preventDefault();
    (event.shiftKey ? last : first)?.focus();
  }
}

function focusableIn(panel: HTMLElement | null): HTMLElement[] {
  const candidates = panel?.querySelectorAll<HTMLElement>(FOCUSABLE) ?? [];
  return [...candidates].filter(
    (element) =>
      element.tabIndex >= 0 &&
      element.getClientRects().length > 0 &&
      !element.closest('[inert], [hidden], [aria-hidden=true]'),
  );
}

/** Only the newest of stacked dialogs holds the focus. */
function isTopmost(panel: HTMLElement | null): boolean {
  const panels = document.querySelectorAll('.dialog-layer:not([inert]) > [role=dialog]');
  return [...panels].at(-1) === panel;
}
