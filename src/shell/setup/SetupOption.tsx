import { Check, ChevronRight } from 'lucide-react';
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
  disabled?: boolean;
}

/** A choice as wide as the screen. */
export function SetupOption(props: SetupOptionProps) {
  const { title, sub, icon, onClick, selected, radio = false, disabled } = props;
  const state = radio ? { role: 'radio', 'aria-checked': selected } : { 'aria-pressed': selected };
  return (
    <button type="button" className="opt" {...state} disabled={disabled} onClick={onClick}>
      {icon && <span className="oi">{icon}</span>}
      <span className="grow">
        <b>{title}</b>
        {sub && <small>{sub}</small>}
      </span>
      {selected === undefined ? (
        <ChevronRight aria-hidden="true" />
      ) : (
        <SetupTick checked={selected} />
      )}
    </button>
  );
}

function SetupTick({ checked }: { checked: boolean }) {
  return (
    <span className={classNames('tick', checked && 'on')}>
      <Check aria-hidden="true" />
    </span>
  );
}

interface SetupTileProps {
  selected: boolean;
  onClick: () => void;
  /** For a screen reader, where the content alone says too little. */
  label?: string;
  children: ReactNode;
}

/** A short choice; put several into an element with the class "stiles". */
export function SetupTile({ selected, onClick, label, children }: SetupTileProps) {
  return (
    <button
      type="button"
      className="stile"
      aria-pressed={selected}
      aria-label={label}
      onClick={onClick}
    >
      {children}
    </button>
  );
}
