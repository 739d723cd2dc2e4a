/**
 * Lets a mouse drag a sideways strip as fingers do, until it is released; then the strip glides to
 * the nearest step. Call it when the pointer goes down on the strip. Moves of up to `tapRadiusPx`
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
    glideToStep(strip, stepPx);
  }

  window.addEventListener('pointermove', move, { signal });
  window.addEventListener('pointerup', release, { signal });
  window.addEventListener('pointercancel', release, { signal });
}

function glideToStep(strip: HTMLElement, stepPx: number) {
  const snapAgain = () => strip.style.removeProperty('scroll-snap-type');
  const left = Math.round(strip.scrollLeft / stepPx) * stepPx;
  if (Math.abs(strip.scrollLeft - left) < 1) return snapAgain();

  // Not before the end of the glide: a strip that snaps again jumps there.
  strip.addEventListener('scrollend', snapAgain, { once: true });
  strip.scrollTo({ left, behavior: 'smooth' });
}

/** The click that follows the release is no tap on what lies under the pointer. */
function swallowClick(strip: HTMLElement) {
  const swallow = (event: Event) => event.stopPropagation();
  strip.addEventListener('click', swallow, { capture: true });
  setTimeout(() => strip.removeEventListener('click', swallow, { capture: true }));
}
