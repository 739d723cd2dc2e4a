import { useEffect, useRef } from 'react';
import { isMotionReduced } from '../hooks/reducedMotion.ts';

/** For scrollers without scroll padding: room for the floating top bar, and a little air below. */
const MARGIN_PX = { top: 80, bottom: 24 };

/** A `ref` for the result of an action: scrolls to it when it appears or its text changes. */
export function useAnswerInView<Answer extends HTMLElement>(enabled = true) {
  const answer = useRef<Answer>(null);
  const shownText = useRef<string>(null);

  useEffect(() => {
    const text = answer.current?.textContent ?? null;
    if (enabled && answer.current && text !== shownText.current) scrollTo(answer.current);
    shownText.current = text;
  });

  return answer;
}

/** Scrolls only vertically: `scrollIntoView` would move the page carousel, too. */
function scrollTo(element: HTMLElement) {
  const scroller = scrollerOf(element);
  if (!scroller) return;
  const isPage = scroller === document.documentElement;
  const view = isPage ? { top: 0, bottom: innerHeight } : scroller.getBoundingClientRect();
  const { top, bottom } = element.getBoundingClientRect();
  const { scrollPaddingTop, scrollPaddingBottom } = getComputedStyle(scroller);
  const above = top - view.top - (parseFloat(scrollPaddingTop) || MARGIN_PX.top);
  const below = bottom - view.bottom + (parseFloat(scrollPaddingBottom) || MARGIN_PX.bottom);
  const behavior = isMotionReduced() ? 'instant' : 'smooth';
  if (above < 0) scroller.scrollBy({ top: above, behavior });
  else if (below > 0) scroller.scrollBy({ top: Math.min(below, above), behavior });
}

function scrollerOf(element: HTMLElement): HTMLElement | null {
  const parent = element.parentElement;
  if (!parent) return null;
  const mayScroll =
    parent === document.documentElement || /auto|scroll/.test(getComputedStyle(parent).overflowY);
  return mayScroll && parent.scrollHeight > parent.clientHeight ? parent : scrollerOf(parent);
}
