import './chips.css';
import { memo } from 'react';
import { Chip } from '#/shell/kit/Chip.tsx';
import { Chips } from '#/shell/kit/Chips.tsx';
import { classNames } from '#/shell/kit/classNames.ts';
import type { ChipOption } from './chipOptions.ts';
import { keepFocus } from './keepFocus.ts';

interface ChipOptionRowProps {
  options: ChipOption[];
  /** The id of the chosen option. */
  value?: string;
  /** The accessible name. */
  label?: string;
  onPick: (id: string) => void;
  /** The edge to which a short row is aligned. */
  align?: 'start' | 'end';
}

/** The choices of a picker, in one row that scrolls sideways. Not rendered at every keystroke. */
export const ChipOptionRow = memo(function ChipOptionRow({
  options,
  value,
  label = 'Auswahl',
  onPick,
  align = 'start',
}: ChipOptionRowProps) {
  return (
    <div className={classNames('chip-options', align === 'start' && 'self-start')}>
      <Chips label={label} className="chip-options-row">
        {options.map(({ id, label: text, color }) => (
          <Chip
            key={`${id} ${text}`}
            active={id === value}
            className="chip-option min-w-(--tap) justify-center"
            tone={color}
            icon={color && <i className="dot" />}
            onMouseDown={keepFocus}
            onClick={() => onPick(id)}
          >
            {text}
          </Chip>
        ))}
      </Chips>
    </div>
  );
});
