import { useEffect, useEffectEvent } from 'react';
import { isDialogOpen } from '#/shell/layers/openDialogs.ts';

/** Cmd K and Ctrl K. Ignored over a dialog: a result would leave the page and lose its input. */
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
