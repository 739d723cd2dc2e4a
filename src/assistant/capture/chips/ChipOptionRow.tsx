import './chips.css';
import { Chip } from '#/shell/kit/Chip.tsx';
import { Chips } from '#/shell/kit/Chips.tsx';
import { classNames } from '#/shell/kit/classNames.ts';
import type { ChipOption } from './chipOptions.ts';
import { keepFocus } from './keepFocus.ts';

interface ChipOptionRowProps {
  options: ChipOption[];
  onPick: (id: string) => void;
  /** The edge to which a short row is aligned. */
  align?: 'start' | 'end';
}

/** The choices of a picker, in one row that scrolls sideways. */
export function ChipOptionRow({ options, onPick, align = 'start' }: ChipOptionRowProps) {
  return (
    <div className={classNames('chip-options', align === 'start' && 'self-start')}>
      <Chips label="Auswahl" className="chip-options-row">
        {options.map(({ id, label, color }) => (
          <Chip
            key={`${id} ${label}`}
            className="chip-option min-w-(--tap) justify-center"
            tone={color}
            icon={color && <i className="dot" />}
            onMouseDown={keepFocus}
            onClick={() => onPick(id)}
          >
            {label}
          </Chip>
        ))}
      </Chips>
    </div>
  );
}
