import type { ReactNode } from 'react';

interface PillSegmentedControlProps<Value> {
  options: { value: Value; label: ReactNode }[];
  value: Value;
  onChange: (value: Value) => void;
}

/** Chooses one of a few options in a settings row. */
export function PillSegmentedControl<Value extends string | number>({
  options,
  value,
  onChange,
}: PillSegmentedControlProps<Value>) {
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
