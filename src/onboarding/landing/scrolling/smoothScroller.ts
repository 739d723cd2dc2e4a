import 'lenis/dist/lenis.css';
import Lenis from 'lenis';
import { isMotionReduced } from '#/shell/hooks/reducedMotion.ts';

const JUMP_SECONDS = 1.2;

let landingSmoothScroller: Lenis | null = null;

/** Smooths the mouse wheel until the returned function is called. */
export function startSmoothScroller(): () => void {
  // Touch scrolling is smooth already, and the scroller would keep a phone busy in every frame.
  if (isMotionReduced() || !matchMedia('(any-pointer: fine)').matches) return () => {};
  const scroller = new Lenis({
    autoRaf: true,
    duration: 1.25,
    easing: (time) => Math.min(1, 1.001 - 2 ** (-10 * time)),
    wheelMultiplier: 0.95,
    touchMultiplier: 1.6,
    prevent: (node) => node.matches('.dialog-layer'),
  });
  landingSmoothScroller = scroller;
  return () => {
    scroller.destroy();
    landingSmoothScroller = null;
  };
}

/** Brings the section to just below the header. */
export function scrollToSection(id: string): void {
  const section = document.getElementById(id);
  if (!section) return;
  const headerPx = Number.parseFloat(getComputedStyle(section).scrollMarginTop) || 0;
  scrollToPosition(scrollY + section.getBoundingClientRect().top - headerPx);
}

export function scrollToPosition(top: number): void {
  // After the page has grown, the scroller would otherwise use the old height for a moment.
  landingSmoothScroller?.resize();
  if (landingSmoothScroller) landingSmoothScroller.scrollTo(top, { duration: JUMP_SECONDS });
  else scrollTo({ top, behavior: isMotionReduced() ? 'instant' : 'smooth' });
}
