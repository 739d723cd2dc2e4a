import { useEffect, useState } from 'react';
import { createPortal } from 'react-dom';
import { isMotionReduced } from '../hooks/reducedMotion.ts';
import { type ConfettiPiece, createConfetti } from './confetti.ts';

interface ConfettiBurstProps {
  /** Each new truthy value starts a burst, unless motion is reduced. */
  trigger: unknown;
  /** In ms. */
  duration?: number;
}

export function ConfettiBurst({ trigger, duration = 1600 }: ConfettiBurstProps) {
  const [burst, setBurst] = useState<{ id: number; pieces: ConfettiPiece[] } | null>(null);

  useEffect(() => {
    if (!trigger || isMotionReduced()) return;
    setBurst((last) => ({ id: (last?.id ?? 0) + 1, pieces: createConfetti() }));
  }, [trigger]);

  useEffect(() => {
    if (!burst) return;
    const timer = setTimeout(() => setBurst(null), duration);
    return () => clearTimeout(timer);
  }, [burst, duration]);

  if (!burst) return null;
  return createPortal(
    <div className="confetti" key={burst.id} aria-hidden="true">
      {burst.pieces.map((piece, index) => (
        <i
          // biome-ignore lint/suspicious/noArrayIndexKey: the pieces never change places
          key={index}
          className={piece.shape}
          style={{
            left: `${piece.left}%`,
            background: piece.color,
            animationDuration: `${duration}ms`,
            animationDelay: `${piece.delayMs}ms`,
            '--x': `${piece.x}px`,
            '--y': `${piece.y}px`,
            '--turn': `${piece.rotation}deg`,
          }}
        />
      ))}
    </div>,
    document.body,
  );
}
