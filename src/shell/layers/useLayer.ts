import { useEffect, useEffectEvent, useLayoutEffect } from 'react';
import { registerBackHandler } from './backHandler.ts';
import { closeOnEscape } from './escapeKey.ts';
import { markDialogOpen } from './openDialogs.ts';

/** The layer with the highest priority closes first, among equals the newest. */
export const DIALOG_PRIORITY = 20;

/**
 * For anything shown over the page: Back and Escape call `onClose` while it is the topmost layer,
 * and the navigation gestures are off. A new `onClose` does not change the order.
 */
export function useLayer(open: boolean, onClose: () => void, priority = DIALOG_PRIORITY): void {
  const close = useEffectEvent(() => {
    onClose();
  });
  useDialogOpenMarker(open);

  useEffect(() => {
    if (!open) return;
    const removeBack = registerBackHandler(() => close(), priority);
    const removeEscape = closeOnEscape(() => close(), priority);
    return () => {
      removeBack();
      removeEscape();
    };
  }, [open, priority]);
}

function useDialogOpenMarker(open: boolean): void {
  useLayoutEffect(() => {
    if (open) return markDialogOpen();
  }, [open]);
}
