import { useEffect } from 'react';
import { useVisualViewport } from '../touch/useKeyboardInset.ts';

/** Keeps the focused field clear of the keyboard, the header and the footer. */
export function useFocusedFieldInView(keyboardInset: number): void {
  const { height } = useVisualViewport();
  // Without a keyboard, a field in view stays where it is: centring it could hide the title above.
  const block = keyboardInset > 0 ? 'center' : 'nearest';

  // biome-ignore lint/correctness/useExhaustiveDependencies: scrolls again when the keyboard opens or closes
  useEffect(() => {
    const show = () => showFocusedField(block);
    show();
    document.addEventListener('focusin', show);
    return () => document.removeEventListener('focusin', show);
  }, [block, keyboardInset, height]);
}

function showFocusedField(block: ScrollLogicalPosition) {
  const field = document.activeElement;
  if (!field?.matches('input, textarea, select')) return;
  requestAnimationFrame(() => field.scrollIntoView({ block, behavior: 'smooth' }));
}
