import { type FocusEvent, useState } from 'react';
import { withCentury } from '#/data/base/dates.ts';

interface DateInputProps {
  /** YYYY-MM-DD, or empty. */
  value: string;
  onChange: (day: string) => void;
  /** An emptied field goes back to its last day, as a half-typed one always does. */
  required?: boolean;
  /** The first and the last day that the field accepts. */
  min?: string;
  max?: string;
  autoFocus?: boolean;
  onFocus?: () => void;
  'aria-label'?: string;
}

/** A date field. It reports complete days at once, and an emptied field when the pupil leaves it. */
export function DateInput({ value, onChange, required = false, ...rest }: DateInputProps) {
  const { min = '1000-01-01', max = '9999-12-31' } = rest;
  // What the pupil has typed, until `value` changes or the pupil leaves the field. Some forms first
  // store the day and then change `value`. Showing the old `value` until then would interrupt the
  // typing.
  const [draft, setDraft] = useState<string | null>(null);
  const [lastValue, setLastValue] = useState(value);
  if (value !== lastValue) {
    setLastValue(value);
    setDraft(null);
  }

  function report(day: string) {
    if (day >= min && day <= max) onChange(day);
  }

  function change(text: string) {
    setDraft(text);
    // While a year is typed, the browser reports 0002, 0020 and 0202, which `report` ignores.
    report(text);
  }

  function leave({ target }: FocusEvent<HTMLInputElement>) {
    setDraft(null);
    // A half-typed day also has the value "".
    const isEmpty = draft === '' && !target.validity.badInput;
    if (isEmpty && !required) onChange('');
    if (draft?.startsWith('00')) report(withCentury(draft));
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
