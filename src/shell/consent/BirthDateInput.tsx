import type { KeyboardEventHandler } from 'react';
import { withCentury } from '#/data/base/dates.ts';
import { EARLIEST_BIRTH_DATE, latestBirthDate } from './ageRules.ts';

interface BirthDateInputProps {
  /** YYYY-MM-DD, or empty while the day, month or year is missing. */
  value: string;
  onChange: (birthDate: string) => void;
  onKeyDown?: KeyboardEventHandler;
}

/** Unlike `DateInput`, it reports "" for half-typed days, so that a form can disable its button. */
export function BirthDateInput({ value, onChange, onKeyDown }: BirthDateInputProps) {
  return (
    <input
      className="input"
      type="date"
      autoComplete="bday"
      min={EARLIEST_BIRTH_DATE}
      max={latestBirthDate()}
      value={value}
      onChange={({ target }) => onChange(target.value)}
      onBlur={() => onChange(withCentury(value))}
      onKeyDown={onKeyDown}
    />
  );
}
