/** Asks the page at the path `to` to scroll to its top. */
const SWITCHER_SCROLL_TOP_EVENT = 'merkheft:switcher-scroll-top';

export function requestScrollToTop(to: string): void {
  window.dispatchEvent(new CustomEvent(SWITCHER_SCROLL_TOP_EVENT, { detail: { to } }));
}

/** Returns the function that unsubscribes. */
export function listenForScrollToTop(listener: (to: string) => void): () => void {
  const onEvent = (event: Event) => listener((event as CustomEvent<{ to: string }>).detail.to);
  window.addEventListener(SWITCHER_SCROLL_TOP_EVENT, onEvent);
  return () => window.removeEventListener(SWITCHER_SCROLL_TOP_EVENT, onEvent);
}
