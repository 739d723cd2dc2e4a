import { type ReactNode, useEffect, useEffectEvent, useLayoutEffect } from 'react';
import { createPortal } from 'react-dom';
import { useFocusTrap } from '#/shell/layers/useFocusTrap.ts';
import { useLayer } from '#/shell/layers/useLayer.ts';

const EDGE_PX = 12;
const BESIDE_GAP_PX = 10;

interface FriendPopoverProps {
  label: string;
  /** The position of the friend's button, from which the card grows. */
  anchor: DOMRect;
  /** Opens right of the button instead of over it. */
  isBeside: boolean;
  onClose: () => void;
  children: ReactNode;
}

/** A card without a backdrop, so that one tap on another friend opens that friend's card. */
export function FriendPopover({ label, anchor, isBeside, onClose, children }: FriendPopoverProps) {
  const panel = useFocusTrap<HTMLDivElement>(true);
  useLayer(true, onClose);
  useCloseWhenDisturbed(onClose);

  // Positions the card after every render, because its height changes with the friend's activity.
  useLayoutEffect(() => {
    if (!panel.current) return;
    const lowest = innerHeight - panel.current.offsetHeight - EDGE_PX;
    panel.current.style.top = `${Math.max(EDGE_PX, Math.min(anchor.top, lowest))}px`;
  });

  return createPortal(
    <div
      ref={panel}
      className="friend-popover"
      role="dialog"
      aria-label={label}
      tabIndex={-1}
      style={{
        left: isBeside ? anchor.right + BESIDE_GAP_PX : anchor.left,
        '--anchor-width': `${anchor.width}px`,
        '--anchor-height': `${anchor.height}px`,
      }}
    >
      {children}
    </div>,
    document.body,
  );
}

function useCloseWhenDisturbed(onClose: () => void): void {
  const close = useEffectEvent(onClose);
  useEffect(() => {
    const closeFromOutside = ({ target }: PointerEvent) => {
      if (!(target as Element).closest('.friend-popover, .friends-bar-row')) close();
    };
    const listening = new AbortController();
    // Scroll events don't bubble, so only a capturing listener receives those of inner lists.
    const options = { capture: true, signal: listening.signal };
    addEventListener('pointerdown', closeFromOutside, options);
    addEventListener('scroll', () => close(), options);
    addEventListener('resize', () => close(), options);
    return () => listening.abort();
  }, []);
}
