import { useEffect, useRef } from 'react';
import { createPortal } from 'react-dom';
import { useAppStore } from '#/data/store/store.ts';
import { isMotionReduced } from '#/shell/hooks/reducedMotion.ts';
import { confettiBurst } from './confettiBurst.ts';
import type { FocusSessionEndDetail } from './finishService.ts';

export function SessionConfetti({ saved }: { saved: FocusSessionEndDetail | null }) {
  const canvas = useRef<HTMLCanvasElement>(null);
  const isWanted = useAppStore((state) => state.settings?.confettiOnGood !== false);
  useEffect(() => {
    if (saved && !isMotionReduced()) confettiBurst(canvas.current, saved.streakExtended ? 170 : 70);
  }, [saved]);

  if (!saved || !isWanted) return null;
  return createPortal(
    <div aria-hidden="true">
      <canvas ref={canvas} className="pointer-events-none fixed inset-0 z-(--z-toast) size-full" />
    </div>,
    document.body,
  );
}
