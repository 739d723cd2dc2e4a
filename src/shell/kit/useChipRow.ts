import { type KeyboardEvent, useEffect, useLayoutEffect, useRef } from 'react';

/** Keeps the chosen chip clear of the row's fading edge, and lets the next chip show. */
const MARGIN_PX = 48;

/** The behaviour of `Chips`. It writes to the elements, so that scrolling renders nothing. */
export function useChipRow() {
  const ref = useRef<HTMLDivElement>(null);
  const last = useRef<{ firstChosen: Element | undefined; count: number }>(null);

  useLayoutEffect(() => {
    const row = ref.current;
    if (!row) return;
    const chips = chipsOf(row);
    const firstChosen = chips.find((chip) => chip.getAttribute('aria-pressed') === 'true');
    const focused = chips.find((chip) => chip === document.activeElement);
    setTabStop(row, focused ?? firstChosen ?? chips[0]);

    if (last.current?.firstChosen === firstChosen && last.current?.count === chips.length) return;
    // While the focus is in the row, `onClick` or `moveFocus` has already scrolled to the focused
    // chip. Scrolling to `firstChosen` could hide it again.
    if (firstChosen && !row.contains(document.activeElement)) {
      showChip(row, firstChosen, last.current ? 'smooth' : 'instant');
    }
    last.current = { firstChosen, count: chips.length };
    markEdges(row);
  });

  useEffect(() => {
    const row = ref.current;
    if (!row) return;
    const observer = new ResizeObserver(() => markEdges(row));
    observer.observe(row);
    return () => observer.disconnect();
  }, []);

  return {
    ref,
    onKeyDown: moveFocus,
    onScroll: () => ref.current && markEdges(ref.current),
    onClick({ target }: { target: EventTarget }) {
      const chip = (target as Element).closest('.chip');
      if (ref.current && chip) showChip(ref.current, chip, 'smooth');
    },
  };
}

function chipsOf(row: HTMLElement): HTMLElement[] {
  return [...row.querySelectorAll<HTMLElement>('button:enabled')];
}

function setTabStop(row: HTMLElement, stop: HTMLElement | undefined) {
  for (const chip of chipsOf(row)) chip.tabIndex = chip === stop ? 0 : -1;
  // If all chips are disabled, the row itself can be focused, and so scrolled by keyboard.
  if (stop) row.removeAttribute('tabindex');
  else row.tabIndex = 0;
}

function moveFocus(event: KeyboardEvent<HTMLElement>) {
  const row = event.currentTarget;
  const chips = chipsOf(row);
  const index = chips.indexOf(event.target as HTMLElement);
  const steps: Record<string, number> = {
    ArrowLeft: index - 1,
    ArrowUp: index - 1,
    ArrowRight: index + 1,
    ArrowDown: index + 1,
    Home: 0,
    End: -1,
  };
  const step = steps[event.key];
  if (index < 0 || step === undefined || event.altKey || event.metaKey) return;

  event.preventDefault();
  const next = chips.at(step % chips.length);
  if (!next) return;
  setTabStop(row, next);
  next.focus();
  showChip(row, next, 'smooth');
}

/** Only sideways: `scrollIntoView` would move the dialog around the row, too. */
function showChip(row: HTMLElement, chip: Element, behavior: ScrollBehavior) {
  if (row.scrollWidth <= row.clientWidth) return;
  const view = row.getBoundingClientRect();
  const { left, right } = chip.getBoundingClientRect();
  const before = left - view.left - MARGIN_PX;
  const behind = right - view.right + MARGIN_PX;
  if (before < 0) row.scrollBy({ left: before, behavior });
  else if (behind > 0) row.scrollBy({ left: behind, behavior });
}

function markEdges(row: HTMLElement) {
  const hiddenBehind = row.scrollWidth - row.clientWidth - row.scrollLeft;
  row.toggleAttribute('data-more-before', row.scrollLeft > 1);
  row.toggleAttribute('data-more-behind', hiddenBehind > 1);
}
