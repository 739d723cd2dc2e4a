import { Check, ChevronDown, ChevronRight } from 'lucide-react';
import type { ReactNode } from 'react';
import { classNames } from '../kit/classNames.ts';

interface SetupOptionProps {
  title: ReactNode;
  sub?: ReactNode;
  icon?: ReactNode;
  onClick: () => void;
  /** Makes the row a choice; without it, the row leads on to something. */
  selected?: boolean;
  /** One of a `radiogroup`. */
  radio?: boolean;
  /** For a row that opens a part below it: whether that part is open. */
  expanded?: boolean;
  disabled?: boolean;
  className?: string;
}

/** A row as wide as the step of the setup. */
export function SetupOption(props: SetupOptionProps) {
  const {
    title,
    sub,
    icon,
    onClick,
    selected,
    radio = false,
    expanded,
    disabled,
    className,
  } = props;
  const state = radio ? { role: 'radio', 'aria-checked': selected } : { 'aria-pressed': selected };
  const Arrow = expanded === undefined ? ChevronRight : ChevronDown;
  return (
    <button
      type="button"
      className={classNames('setup-option', className)}
      {...state}
      aria-expanded={expanded}
      disabled={disabled}
      onClick={onClick}
    >
      {icon && <span className="setup-option-icon">{icon}</span>}
      <span className="grow">
        <b>{title}</b>
        {sub && <small>{sub}</small>}
      </span>
      {selected === undefined ? (
        <Arrow className={classNames(expanded && 'rotate-180')} aria-hidden="true" />
      ) : (
        <span className={classNames('tick', selected && 'setup-option-tick')}>
          <Check aria-hidden="true" />
        </span>
      )}
    </button>
  );
}

interface SetupTileProps {
  selected: boolean;
  onClick: () => void;
  /** For a screen reader, where the content alone says too little. */
  label?: string;
  children: ReactNode;
}

/** A short choice; put several into a grid of four columns. */
export function SetupTile({ selected, onClick, label, children }: SetupTileProps) {
  return (
    <button
      type="button"
      className="setup-tile"
      aria-pressed={selected}
      aria-label={label}
      onClick={onClick}
    >
      {children}
    </button>
  );
}
