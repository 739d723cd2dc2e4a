import { type InputHTMLAttributes, type RefObject, useEffect, useEffectEvent } from 'react';
import { isComposing } from '#/shell/layers/escapeKey.ts';
import type { CaptureLineControl } from './useCaptureLine.ts';
import { scrollToCaret, useLineLayout } from './useLineLayout.ts';

const HINT_INTERVAL_MS = 4500;

interface CaptureInputProps extends InputHTMLAttributes<HTMLInputElement> {
  ref: RefObject<HTMLInputElement | null>;
  control: CaptureLineControl;
  /** Placeholders that are shown in turn. A new array starts with its first placeholder. */
  hints: string[];
  onEnter: () => void;
  onEscape: () => void;
}

/** The text field between the typed chips and the suggestions. */
export function CaptureInput({
  ref,
  control,
  hints,
  onEnter,
  onEscape,
  ...rest
}: CaptureInputProps) {
  useLineLayout(ref, control.line);
  useRotatingPlaceholder(ref, hints);

  function deleteBackward(event: Event) {
    if (ref.current?.selectionEnd === 0 && !rest.readOnly && control.popChip())
      event.preventDefault();
  }

  // Finds deletions on Android, whose keyboards do not tell `onKeyDown` which key was pressed. The
  // listener is a native one, because React's `onBeforeInput` does not report deletions.
  const onBeforeInput = useEffectEvent((event: InputEvent) => {
    if (event.inputType === 'deleteContentBackward') deleteBackward(event);
  });
  useEffect(() => {
    const input = ref.current;
    const listener = (event: InputEvent) => onBeforeInput(event);
    input?.addEventListener('beforeinput', listener);
    return () => input?.removeEventListener('beforeinput', listener);
  }, [ref]);

  return (
    <input
      {...rest}
      ref={ref}
      className="capture-input"
      autoComplete="off"
      autoCorrect="off"
      autoCapitalize="off"
      spellCheck={false}
      value={control.line.pending}
      onChange={({ target }) =>
        control.type(target.value, target.selectionStart ?? target.value.length)
      }
      onSelect={({ currentTarget }) => scrollToCaret(currentTarget)}
      onKeyDown={(event) => {
        if (isComposing(event.nativeEvent)) return;
        if (event.key === 'Backspace') deleteBackward(event.nativeEvent);
        if (event.key === 'Enter') {
          event.preventDefault();
          onEnter();
        }
        if (event.key !== 'Escape') return;
        // Escape also closes the chat, but only when the line is empty.
        if (control.text !== '') event.stopPropagation();
        onEscape();
      }}
    />
  );
}

/**
 * Writes to the element, so that a new placeholder causes no render. Without hints the attribute is
 * removed, because the browser would style a hidden placeholder again at every keystroke.
 */
function useRotatingPlaceholder(ref: RefObject<HTMLInputElement | null>, hints: string[]): void {
  useEffect(() => {
    const input = ref.current;
    if (!input || hints.length === 0) return;
    let turn = 0;
    const showNext = () => {
      input.placeholder = hints[turn++ % hints.length];
    };
    showNext();
    const timer = setInterval(showNext, HINT_INTERVAL_MS);
    return () => {
      clearInterval(timer);
      input.removeAttribute('placeholder');
    };
  }, [ref, hints]);
}
