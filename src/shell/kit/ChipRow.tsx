import type { ReactNode } from 'react';
import { Chip } from './Chip.tsx';
import { Chips } from './Chips.tsx';

export interface ChipItem {
  id: string;
  label: ReactNode;
  icon?: ReactNode;
  /** After the label, smaller. */
  note?: ReactNode;
}

interface ChipRowProps {
  items: ChipItem[];
  value: string;
  onChange: (id: string) => void;
  wrap?: boolean;
  /** The accessible name, for a row that is not in a `FormField`. */
  label?: string;
}

/** A row of chips to choose one of many options. */
export function ChipRow({ items, value, onChange, wrap, label }: ChipRowProps) {
  return (
    <Chips wrap={wrap} label={label}>
      {items.map((item) => (
        <Chip
          key={item.id}
          active={item.id === value}
          icon={item.icon}
          onClick={() => onChange(item.id)}
        >
          {item.label}
          {item.note && <small>{item.note}</small>}
        </Chip>
      ))}
    </Chips>
  );
}
