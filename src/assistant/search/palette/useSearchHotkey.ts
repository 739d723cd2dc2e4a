import { useEffect, useEffectEvent } from 'react';
import { isDialogOpen } from '#/shell/layers/openDialogs.ts';

/**
 * Cmd K and Ctrl K. Ignored while a dialog is open: opening a result would discard what was typed
 * in the dialog.
 */
export function useSearchHotkey(onPress: () => void): void {
  const onKeyDown = useEffectEvent((event: KeyboardEvent) => {
    const isCommand = (event.metaKey || event.ctrlKey) && !event.altKey && !event.shiftKey;
    if (!isCommand || event.key.toLowerCase() !== 'k') return;
    event.preventDefault();
    if (!isDialogOpen()) onPress();
  });

  useEffect(() => {
    const listener = (event: KeyboardEvent) => onKeyDown(event);
    window.addEventListener('keydown', listener);
    return () => window.removeEventListener('keydown', listener);
  }, []);
}
