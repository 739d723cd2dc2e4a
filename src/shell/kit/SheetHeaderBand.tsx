import { ChevronRight, Pencil, X } from 'lucide-react';
import type { ReactNode } from 'react';
import { Button } from './Button.tsx';
import { classNames } from './classNames.ts';

export interface SheetChip {
  icon?: ReactNode;
  label: string;
  /** The colour of text and icon; by default the grey of `--text-2`. */
  color?: string;
  /** Makes the chip a button. */
  onClick?: () => void;
}

interface SheetHeaderBandProps {
  /** Usually the subject's colour; defaults to the theme's. */
  tone?: string;
  /** Shown on a tile in the tone. */
  icon?: ReactNode;
  /** Replaces the icon's tile, for example with a grade badge or an avatar. */
  badge?: ReactNode;
  eyebrow?: ReactNode;
  title: ReactNode;
  /** Strikes the title through, for what is done or cancelled. */
  strike?: boolean;
  /** Short facts below the title: state, date, subject. */
  chips?: SheetChip[];
  onEdit?: () => void;
  /** The edit button's name for screen readers. */
  editLabel?: string;
  onClose: () => void;
}

/** The header of a detail sheet, for the `headerBand` of `ModalDialog`. */
export function SheetHeaderBand(props: SheetHeaderBandProps) {
  const { tone, icon, badge, eyebrow, title, strike, chips = [], onEdit, onClose } = props;
  return (
    <div className="sheet-band tone" style={{ '--tone': tone }}>
      {badge ?? (icon && <span className="sheet-band-tile">{icon}</span>)}
      <div className="grow">
        {eyebrow && <p className="caps">{eyebrow}</p>}
        <h2 className={classNames(strike && 'struck')}>{title}</h2>
      </div>
      {onEdit && (
        <Button
          size="sm"
          icon={<Pencil />}
          aria-label={props.editLabel ?? 'Bearbeiten'}
          title="Bearbeiten"
          onClick={() => onEdit()}
        />
      )}
      <Button size="sm" icon={<X />} title="Schließen" onClick={onClose} />
      {chips.length > 0 && (
        <div className="sheet-band-chips">
          {chips.map((chip) => (
            <BandChip key={chip.label} {...chip} />
          ))}
        </div>
      )}
    </div>
  );
}

function BandChip({ icon, label, color, onClick }: SheetChip) {
  const look = { className: classNames(color && 'tone'), style: { '--tone': color } };
  if (!onClick) {
    return (
      <span {...look}>
        {icon}
        {label}
      </span>
    );
  }
  return (
    <button type="button" {...look} onClick={onClick}>
      {icon}
      {label}
      <ChevronRight />
    </button>
  );
}
