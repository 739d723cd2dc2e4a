import { useLayoutEffect } from 'react';
import { markDialogOpen } from './openDialogs.ts';

/** For full-screen layers that are not a `ModalDialog`. */
export function useDialogOpenMarker(open: boolean): void {
  useLayoutEffect(() => {
    if (open) return markDialogOpen();
  }, [open]);
}
