import { isMotionReduced } from '#/shell/hooks/reducedMotion.ts';

const MATRIX_NAME_MIN_WIDTH = 52;
const MATRIX_COLUMN_WIDTH = 40;
const MATRIX_SNAP_MAX_WIDTH = 520;
const MATRIX_SNAP_DEAD_ZONE = 8;
const SNAP_DELAY_MS = 90;

/**
 * All widths are those at the usual text size. `pull` is how far the name column slides out of view
 * to make room for the half-years.
 */
export function matrixNameLayout(containerWidth: number, termCount: number) {
  const nameWidth = Math.max(MATRIX_NAME_MIN_WIDTH, containerWidth - 2 * MATRIX_COLUMN_WIDTH);
  const pull = Math.min(termCount * MATRIX_COLUMN_WIDTH, nameWidth - MATRIX_NAME_MIN_WIDTH);
  return { nameWidth, pull };
}

function isMatrixNameOpen(pull: number, offset: number): boolean {
  return pull > 0 && (pull - offset) / pull > 0.35;
}

/** Where to snap after a swipe: 0 opens the names, `pull` closes them, null means no snap. */
export function matrixNameSnapTarget(
  offset: number,
  pull: number,
  lastTarget: number,
): number | null {
  if (pull <= 0 || offset > pull) return null;
  const wasClosed = lastTarget >= pull;
  const opens = wasClosed ? offset <= pull - MATRIX_SNAP_DEAD_ZONE : offset < MATRIX_SNAP_DEAD_ZONE;
  return opens ? 0 : pull;
}

/** Folds the names of a narrow table away until a swipe opens them. Returns the clean-up. */
export function followNameColumn(container: HTMLElement, termCount: number): () => void {
  let pull = 0;
  let isClosed = true;
  let lastTarget = Number.POSITIVE_INFINITY;
  let snapTimer: ReturnType<typeof setTimeout> | undefined;

  function isWide() {
    return container.clientWidth / textScale() >= MATRIX_SNAP_MAX_WIDTH;
  }

  function markOpen() {
    container.classList.toggle('is-name-open', isMatrixNameOpen(pull, container.scrollLeft));
  }

  function measure(closes: boolean) {
    const scale = textScale();
    const layout = matrixNameLayout(container.clientWidth / scale, termCount);
    pull = layout.pull * scale;
    container.style.setProperty('--matrix-name-w', `${layout.nameWidth * scale}px`);
    container.style.setProperty('--matrix-name-pull', `${pull}px`);
    if (closes) {
      container.scrollLeft = pull;
      lastTarget = pull;
      isClosed = true;
    }
    markOpen();
  }

  function snap() {
    if (isWide()) return;
    const target = matrixNameSnapTarget(container.scrollLeft, pull, lastTarget);
    if (target === null) return;
    // Set even when there is nothing left to scroll, because the next swipe is compared with it.
    lastTarget = target;
    isClosed = target >= pull;
    container.scrollTo({ left: target, behavior: isMotionReduced() ? 'instant' : 'smooth' });
  }

  function onScroll() {
    // A table that becomes wide jumps back to 0. That does not count as opening the names.
    isClosed = container.scrollLeft >= pull - 1 || isWide();
    markOpen();
    clearTimeout(snapTimer);
    snapTimer = setTimeout(snap, SNAP_DELAY_MS);
  }

  measure(true);
  // The page around the table may get its width only after this code has run.
  const measureTimer = setTimeout(() => measure(true));
  const observer = new ResizeObserver(() => measure(isClosed));
  observer.observe(container);
  container.addEventListener('scroll', onScroll, { passive: true });

  return () => {
    clearTimeout(measureTimer);
    clearTimeout(snapTimer);
    observer.disconnect();
    container.removeEventListener('scroll', onScroll);
  };
}

/** The columns grow with the text. */
function textScale(): number {
  return Number.parseFloat(getComputedStyle(document.documentElement).fontSize) / 16;
}
