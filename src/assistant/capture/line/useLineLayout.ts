import { type RefObject, useEffect, useLayoutEffect } from 'react';
import { isMotionReduced } from '#/shell/hooks/reducedMotion.ts';
import type { CaptureLine } from './captureLine.ts';

const FALLBACK_CHARACTER_PX = 9;

let canvas: CanvasRenderingContext2D | null | undefined;

const CHIP_GROW_MS = 190;
/** The input grows in steps, because each time the page is laid out again. */
const INPUT_STEP_PX = 72;
const INPUT_SLACK_PX = 22;
const CARET_MARGIN_PX = 40;
/** A caret at the end of the text is scrolled to this share of the visible width. */
const TYPED_SHARE = 0.62;

/**
 * After a change, sizes the input to its text, places the caret, lets a new chip grow and keeps
 * the caret in view. Writes to the elements: with React state, each keystroke would render twice.
 */
export function useLineLayout(
  inputRef: RefObject<HTMLInputElement | null>,
  line: CaptureLine,
): void {
  const { pending, chips, caret, newChip } = line;

  useLayoutEffect(() => {
    const input = inputRef.current;
    const field = input?.parentElement;
    if (!field) return;
    const font = fontOf(input);
    const steps = Math.ceil((measureTextWidth(pending, font) + INPUT_SLACK_PX) / INPUT_STEP_PX);
    field.style.setProperty('--text-width', `${steps * INPUT_STEP_PX}px`);
    if (caret !== undefined) input.setSelectionRange(caret, caret);
    if (newChip && chips.includes(newChip) && field.previousElementSibling) {
      growChip(field.previousElementSibling, measureTextWidth(newChip.raw, font));
    }
    scrollToCaret(input);
  }, [inputRef, pending, chips, caret, newChip]);

  useEffect(() => {
    const input = inputRef.current;
    const row = input?.closest('.capture-line-row');
    if (!input || !row) return;
    // The row changes its width while a chip grows, and when another value is picked for a chip.
    const sizes = new ResizeObserver(() => scrollToCaret(input));
    sizes.observe(row);
    return () => sizes.disconnect();
  }, [inputRef]);
}

export function scrollToCaret(input: HTMLInputElement): void {
  const scroller = input.closest('.capture-line');
  if (!scroller) return;
  const { scrollLeft, scrollWidth, clientWidth } = scroller;
  // A row that wraps has nothing to scroll: it is only 1 px too wide.
  if (scrollWidth <= clientWidth + 1) return;
  const caret = input.selectionEnd ?? input.value.length;
  const x = input.offsetLeft + measureTextWidth(input.value.slice(0, caret), fontOf(input));

  if (caret === input.value.length) {
    // Leaves room for the suggestions, which a wide bar shows to the right of the text.
    scroller.scrollLeft = x - clientWidth * TYPED_SHARE;
  } else if (x > scrollLeft + clientWidth - CARET_MARGIN_PX) {
    scroller.scrollLeft = x - clientWidth + CARET_MARGIN_PX + 10;
  } else if (x < scrollLeft + CARET_MARGIN_PX) {
    scroller.scrollLeft = x - CARET_MARGIN_PX;
  }
}

function growChip(chip: Element, fromWidth: number): void {
  const { width } = chip.getBoundingClientRect();
  if (width <= fromWidth || isMotionReduced()) return;
  chip.animate(
    { width: [`${fromWidth}px`, `${width}px`], opacity: [0.35, 1], overflow: ['hidden', 'hidden'] },
    { duration: CHIP_GROW_MS, easing: 'cubic-bezier(.2,.9,.3,1.05)' },
  );
}

function measureTextWidth(text: string, font: string): number {
  if (!text) return 0;
  canvas ??= document.createElement('canvas').getContext('2d');
  if (!canvas) return text.length * FALLBACK_CHARACTER_PX;
  canvas.font = font;
  return canvas.measureText(text).width;
}

/** Read from the element, because the pupil can change the size of all text. */
function fontOf(element: Element): string {
  const { fontWeight, fontSize, fontFamily } = getComputedStyle(element);
  return `${fontWeight} ${fontSize} ${fontFamily}`;
}
