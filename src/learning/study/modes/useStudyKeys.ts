import { useEffect, useEffectEvent } from 'react';

/** Shortcuts of a mode, by the key's name in lower case. */
export function useStudyKeys(actions: Record<string, () => void>): void {
  const onKeyDown = useEffectEvent((event: KeyboardEvent) => {
    const action = actions[event.key.toLowerCase()];
    if (!action || !isShortcut(event)) return;
    event.preventDefault();
    if (!event.repeat) action();
  });

  useEffect(() => {
    const listener = (event: KeyboardEvent) => onKeyDown(event);
    document.addEventListener('keydown', listener);
    return () => document.removeEventListener('keydown', listener);
  }, []);
}

function isShortcut({ key, target, ctrlKey, metaKey, altKey }: KeyboardEvent): boolean {
  if (ctrlKey || metaKey || altKey || !(target instanceof Element)) return false;
  if (target.closest('input, [role=dialog]:not(.study-layer)')) return false;
  const pressesButton =
    (key === ' ' || key === 'Enter') && target.matches('.study-layer button:enabled');
  return !pressesButton;
}
