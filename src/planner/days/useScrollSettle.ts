import { type RefObject, useEffect, useEffectEvent, useLayoutEffect, useRef } from 'react';

/** In browsers without `scrollend`, a scroll has ended after this time without a scroll event. */
export const SCROLL_SETTLE_FALLBACK_MS = 140;

interface SnapPager {
  /** Identifies the shown page. When it changes, the pager scrolls to `home` before painting. */
  shown: number;
  /** The scroll offset of the shown page. */
  home: (container: HTMLElement) => number;
  onSettle: (container: HTMLElement, homeOffset: number) => void;
}

/**
 * For an endless pager that renders only a few pages: reports where the pupil's scrolling ended, and
 * scrolls back to the shown page when that page or the pager's height changes.
 */
export function useScrollSettle(pager: SnapPager): RefObject<HTMLDivElement | null> {
  const containerRef = useRef<HTMLDivElement>(null);
  const isResetting = useRef(false);

  const resetScroll = useEffectEvent((container: HTMLElement) => {
    isResetting.current = true;
    container.scrollTop = pager.home(container);
    requestAnimationFrame(() => {
      isResetting.current = false;
    });
  });
  const settle = useEffectEvent((container: HTMLElement) => {
    if (!isResetting.current) pager.onSettle(container, pager.home(container));
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: `shown` is the reason to run
  useLayoutEffect(() => {
    if (containerRef.current) resetScroll(containerRef.current);
  }, [pager.shown]);

  useEffect(() => {
    const container = containerRef.current;
    if (!container) return;

    let height = container.clientHeight;
    const sizes = new ResizeObserver(() => {
      if (container.clientHeight === height) return;
      height = container.clientHeight;
      resetScroll(container);
    });
    sizes.observe(container);

    // A new height also causes a scroll event, which arrives before the observer is called. It is
    // ignored, because the pupil has not scrolled.
    const onEnd = () => container.clientHeight === height && settle(container);
    let timer: ReturnType<typeof setTimeout> | undefined;
    const onScroll = () => {
      clearTimeout(timer);
      if (!isResetting.current) timer = setTimeout(onEnd, SCROLL_SETTLE_FALLBACK_MS);
    };
    const [type, listener] = 'onscrollend' in window ? ['scrollend', onEnd] : ['scroll', onScroll];
    container.addEventListener(type, listener, { passive: true });

    return () => {
      container.removeEventListener(type, listener);
      sizes.disconnect();
      clearTimeout(timer);
    };
  }, []);

  return containerRef;
}
