import type { ComponentProps } from 'react';

interface AnswerInputProps extends Omit<ComponentProps<'input'>, 'onChange'> {
  value: string;
  onChange: (text: string) => void;
}

/** A text field in which the keyboard does not help with the spelling. */
export function AnswerInput({ onChange, ...field }: AnswerInputProps) {
  return (
    <input
      className="input"
      autoComplete="off"
      autoCorrect="off"
      autoCapitalize="off"
      spellCheck={false}
      onChange={(event) => onChange(event.target.value)}
      {...field}
    />
  );
}
