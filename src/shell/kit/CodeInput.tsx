import { classNames } from './classNames.ts';

interface CodeInputProps {
  value: string;
  /** Gets capitals and digits only, at most `length` of them. */
  onChange: (code: string) => void;
  length?: number;
  autoFocus?: boolean;
  label?: string;
}

/** A code in boxes, typed, pasted or filled in by the device. */
export function CodeInput({
  value,
  onChange,
  length = 4,
  autoFocus = false,
  label = 'Code',
}: CodeInputProps) {
  const caret = Math.min(value.length, length - 1);
  return (
    <div className="code">
      {/* No maxLength: the browser would cut a pasted "ABC-234" before it is cleaned. */}
      <input
        value={value}
        onChange={(event) => onChange(cleanCode(event.target.value, length))}
        aria-label={label}
        inputMode="text"
        autoCapitalize="characters"
        autoComplete="one-time-code"
        spellCheck={false}
        // biome-ignore lint/a11y/noAutofocus: the steps that ask for a code have nothing else
        autoFocus={autoFocus}
        // Keeps the caret at the end: the boxes cannot show it in the middle.
        onClick={({ currentTarget }) => currentTarget.setSelectionRange(length, length)}
      />
      {Array.from({ length }, (_, index) => (
        <i
          // biome-ignore lint/suspicious/noArrayIndexKey: a box is identified by its position
          key={index}
          className={classNames(index < value.length && 'on', index === caret && 'next')}
          aria-hidden="true"
        >
          {value[index]}
        </i>
      ))}
    </div>
  );
}

function cleanCode(text: string, length: number): string {
  return text
    .toUpperCase()
    .replace(/[^A-Z0-9]/g, '')
    .slice(0, length);
}
