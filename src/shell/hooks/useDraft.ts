import { type ChangeEvent, useEffect, useEffectEvent, useRef, useState } from 'react';

const PAUSE_MS = 800;

/**
 * For a text field whose value is stored. The field shows the typed text until the pupil leaves it.
 * `save` gets that text after a pause in typing, and also when the pupil leaves the field or the
 * app, or when the field vanishes. Spread the result on the field.
 */
export function useDraft(stored: string, save: (text: string) => void) {
  const [draft, setDraft] = useState<string | null>(null);
  const unsaved = useRef<string | null>(null);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);

  const saveNow = useEffectEvent(() => {
    clearTimeout(timer.current);
    const text = unsaved.current;
    unsaved.current = null;
    if (text !== null && text !== stored) save(text);
  });
  useEffect(() => {
    // A phone may end an app in the background without a further event.
    const onLeave = () => saveNow();
    document.addEventListener('visibilitychange', onLeave);
    return () => {
      document.removeEventListener('visibilitychange', onLeave);
      saveNow();
    };
  }, []);

  return {
    value: draft ?? stored,
    onChange(event: ChangeEvent<HTMLInputElement | HTMLTextAreaElement>) {
      setDraft(event.target.value);
      unsaved.current = event.target.value;
      clearTimeout(timer.current);
      timer.current = setTimeout(() => saveNow(), PAUSE_MS);
    },
    onBlur() {
      saveNow();
      setDraft(null);
    },
  };
}
