import { type RefObject, useLayoutEffect, useRef } from 'react';
import { isMotionReduced } from '#/shell/hooks/reducedMotion.ts';

const EASING = 'cubic-bezier(.16, 1, .3, 1)';
const ARRIVAL = [
  { opacity: 0, transform: 'translateY(10px) scale(0.98)' },
  { opacity: 1, transform: 'none' },
];

type Offsets = Map<string | undefined, { left: number; top: number }>;

/**
 * Lets the elements with `data-flip` glide to their new places when the key changes. Call the
 * returned function just before that change, to note where they are.
 */
export function useFlipLayout(container: RefObject<HTMLElement | null>, key: string): () => void {
  const before = useRef<Offsets | null>(null);
  const elements = () => [
    ...(container.current?.querySelectorAll<HTMLElement>('[data-flip]') ?? []),
  ];

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new key means a new layout
  useLayoutEffect(() => {
    const offsets = before.current;
    before.current = null;
    if (!offsets || isMotionReduced()) return;
    for (const element of elements()) animateFrom(offsets, element);
  }, [key]);

  return () => {
    before.current = new Map(
      elements().map(({ dataset, offsetLeft: left, offsetTop: top }) => [
        dataset.flip,
        { left, top },
      ]),
    );
  };
}

function animateFrom(offsets: Offsets, element: HTMLElement): void {
  const old = offsets.get(element.dataset.flip);
  if (!old) {
    element.animate(ARRIVAL, { duration: 320, easing: EASING });
    return;
  }
  const [x, y] = [old.left - element.offsetLeft, old.top - element.offsetTop];
  if (x === 0 && y === 0) return;
  element.animate(
    { transform: [`translate(${x}px, ${y}px)`, 'none'] },
    { duration: 360, easing: EASING },
  );
}
