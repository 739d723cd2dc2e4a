import { useLayoutEffect } from 'react';
import { markDialogOpen } from './openDialogs.ts';

/** For full-screen layers that are no `ModalDialog`. */
export function useDialogOpenMarker(open: boolean): void {
  useLayoutEffect(() => {
    if (open) return markDialogOpen();
  }, [open]);
}
