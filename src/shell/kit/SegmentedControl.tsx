import type { ReactNode } from 'react';
import { classNames } from './classNames.ts';
import { useSlidingThumb } from './useSlidingThumb.ts';

export interface SegmentOption<Value> {
  value: Value;
  label: ReactNode;
  icon?: ReactNode;
  /** Replaces the option's button while it is selected. The style sheet makes it twice as wide. */
  activeContent?: ReactNode;
}

interface SegmentedControlProps<Value> {
  options: SegmentOption<Value>[];
  /** May be none of the options: then nothing is selected. */
  value: Value | null | undefined;
  onChange: (value: Value) => void;
  /** Gives the thumb the theme's colour. */
  tinted?: boolean;
  thumbColor?: string;
}

/** Chooses one of a few options, which are shown side by side. */
export function SegmentedControl<Value extends string | number>({
  options,
  value,
  onChange,
  tinted = false,
  thumbColor,
}: SegmentedControlProps<Value>) {
  const { track, thumb } = useSlidingThumb<HTMLDivElement>();

  return (
    <div
      ref={track}
      className={classNames('seg slides', thumbColor ? 'thumb tone' : tinted && 'tinted')}
      style={{ '--tone': thumbColor }}
    >
      <span ref={thumb} className="seg-thumb" hidden />
      {options.map((option) => {
        const isSelected = option.value === value;
        if (isSelected && option.activeContent) {
          return (
            <div key={option.value} className="seg-content" data-selected="">
              {option.activeContent}
            </div>
          );
        }
        return (
          <button
            key={option.value}
            type="button"
            aria-pressed={isSelected}
            data-selected={isSelected ? '' : undefined}
            onClick={() => onChange(option.value)}
          >
            {option.icon}
            {option.label}
          </button>
        );
      })}
    </div>
  );
}
