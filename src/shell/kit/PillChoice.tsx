import type { ReactNode } from 'react';

export interface PillChoiceProps<Value> {
  options: { value: Value; label: ReactNode }[];
  value: Value;
  onChange: (value: Value) => void;
}

/** One of a few in a settings row. */
export function PillChoice<Value extends string | number>({
  options,
  value,
  onChange,
}: PillChoiceProps<Value>) {
  return (
    <div className="pillseg" data-swipe-row="">
      {options.map((option) => (
        <button
          key={option.value}
          type="button"
          aria-pressed={option.value === value}
          onClick={() => onChange(option.value)}
        >
          {option.label}
        </button>
      ))}
    </div>
  );
}
