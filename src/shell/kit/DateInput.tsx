import { useState } from 'react';

export interface DateInputProps {
  /** YYYY-MM-DD, or empty. */
  value: string;
  onChange: (day: string) => void;
  /** An emptied field goes back to its last day. */
  required?: boolean;
  /** The first and the last day that the field takes. */
  min?: string;
  max?: string;
  autoFocus?: boolean;
  onFocus?: () => void;
  'aria-label'?: string;
}

/** A date field that reports whole days only, and that it was emptied once the pupil leaves it. */
export function DateInput({ value, onChange, required = false, ...rest }: DateInputProps) {
  const { min = '1000-01-01', max = '9999-12-31' } = rest;
  const [draft, setDraft] = useState<string | null>(null);

  function change(text: string) {
    // While a year is typed, the browser reports the years 0002, 0020 and 0202.
    const isWhole = text >= min && text <= max;
    setDraft(isWhole ? null : text);
    if (isWhole) onChange(text);
  }

  function leave() {
    setDraft(null);
    if (draft === '' && !required) onChange('');
  }

  return (
    <input
      {...rest}
      type="date"
      className="input"
      value={draft ?? value}
      onChange={(event) => change(event.target.value)}
      onBlur={leave}
    />
  );
}
