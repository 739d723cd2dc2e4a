import { useEffect } from 'react';

/** Moves the field that is typed in to the middle, where no keyboard covers it. */
export function useFocusedFieldInView(keyboardInset: number): void {
  // biome-ignore lint/correctness/useExhaustiveDependencies: the keyboard has opened or closed
  useEffect(() => {
    showFocusedField();
    document.addEventListener('focusin', showFocusedField);
    return () => document.removeEventListener('focusin', showFocusedField);
  }, [keyboardInset]);
}

function showFocusedField() {
  const field = document.activeElement;
  if (!field?.matches('input, textarea, select')) return;
  requestAnimationFrame(() => field.scrollIntoView({ block: 'center', behavior: 'smooth' }));
}
