/** A scroll has ended after this time without an event: Safari has no `scrollend` before 26.2. */
const REST_MS = 140;

/**
 * Lets a mouse drag a strip that scrolls sideways. When the button is released, the strip glides to
 * the nearest step. Call this when the pointer goes down on the strip. Moves of up to `tapRadiusPx`
 * are no drag.
 */
export function dragWithMouse(
  start: PointerEvent,
  strip: HTMLElement,
  stepPx: number,
  tapRadiusPx = 3,
): void {
  if (start.pointerType !== 'mouse' || start.button !== 0) return;
  const startOffset = strip.scrollLeft;
  let isDragging = false;
  const listening = new AbortController();
  const { signal } = listening;

  function move(event: PointerEvent) {
    const distance = event.clientX - start.clientX;
    if (!isDragging) {
      if (Math.abs(distance) <= tapRadiusPx) return;
      isDragging = true;
      strip.setPointerCapture(start.pointerId);
      strip.style.scrollSnapType = 'none';
    }
    strip.scrollLeft = startOffset - distance;
  }

  function release() {
    listening.abort();
    if (!isDragging) return;
    swallowClick(strip);
    glideToStep(strip, stepPx, () => {
      // The next drag may have begun meanwhile.
      if (!strip.hasPointerCapture(start.pointerId)) strip.style.removeProperty('scroll-snap-type');
    });
  }

  window.addEventListener('pointermove', move, { signal });
  window.addEventListener('pointerup', release, { signal });
  window.addEventListener('pointercancel', release, { signal });
}

/** Snapping must stay off until `arrive`: otherwise the strip would jump to its step. */
function glideToStep(strip: HTMLElement, stepPx: number, arrive: () => void) {
  let timer = setTimeout(end, REST_MS);
  function wait() {
    clearTimeout(timer);
    timer = setTimeout(end, REST_MS);
  }
  function end() {
    strip.removeEventListener('scroll', wait);
    arrive();
  }

  strip.addEventListener('scroll', wait);
  strip.scrollTo({ left: Math.round(strip.scrollLeft / stepPx) * stepPx, behavior: 'smooth' });
}

/** The click that follows the release must not press what is under the pointer. */
function swallowClick(strip: HTMLElement) {
  const swallow = (event: Event) => event.stopPropagation();
  strip.addEventListener('click', swallow, { capture: true });
  setTimeout(() => strip.removeEventListener('click', swallow, { capture: true }));
}
