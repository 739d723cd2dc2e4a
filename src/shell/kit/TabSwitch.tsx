import type { KeyboardEvent, ReactNode } from 'react';
import { classNames } from './classNames.ts';
import { useSlidingThumb } from './useSlidingThumb.ts';

export interface TabOption<Value> {
  value: Value;
  label: ReactNode;
  /** Shown below 640 px. */
  shortLabel?: ReactNode;
  ariaLabel?: string;
}

interface TabSwitchProps<Value> {
  value: Value;
  onChange: (value: Value) => void;
  options: TabOption<Value>[];
  className?: string;
  size?: 'md' | 'sm';
  /** If set to any text, the selected tab's background slides from tab to tab. */
  layoutId?: string;
}

/** Switches between views of a page. */
export function TabSwitch<Value extends string | number>({
  value,
  onChange,
  options,
  className,
  size = 'md',
  layoutId,
}: TabSwitchProps<Value>) {
  const { track, thumb } = useSlidingThumb<HTMLDivElement>();

  function onKeyDown(event: KeyboardEvent) {
    const step = { ArrowLeft: -1, ArrowRight: 1 }[event.key];
    const tabs = [...(track.current?.querySelectorAll('button') ?? [])];
    const index = tabs.indexOf(event.target as HTMLButtonElement);
    if (!step || index < 0) return;
    event.preventDefault();
    const next = (index + step + tabs.length) % tabs.length;
    tabs[next].focus();
    onChange(options[next].value);
  }

  return (
    <div
      ref={track}
      role="tablist"
      className={classNames('seg', size === 'sm' && 'sm', layoutId && 'slides tabs', className)}
      onKeyDown={onKeyDown}
    >
      {layoutId && <span ref={thumb} className="seg-thumb" hidden />}
      {options.map((option) => (
        <button
          key={option.value}
          type="button"
          role="tab"
          aria-selected={option.value === value}
          aria-label={option.ariaLabel}
          data-selected={option.value === value ? '' : undefined}
          onClick={() => onChange(option.value)}
        >
          {option.shortLabel && <span className="sm:hidden">{option.shortLabel}</span>}
          <span className={option.shortLabel ? 'max-sm:hidden' : undefined}>{option.label}</span>
        </button>
      ))}
    </div>
  );
}
