import type { ComponentProps } from 'react';
import { classNames } from './classNames.ts';

interface SelectProps extends Omit<ComponentProps<'select'>, 'onChange'> {
  onChange: (value: string) => void;
  /** The label of a first option with an empty value, for no choice. */
  emptyLabel?: string;
  /** An option given as text has that text as its id. `children` are further options below. */
  options?: readonly (string | { id: string | number; name: string })[];
}

/** The platform's own menu to choose one of many options. */
export function Select(props: SelectProps) {
  const { className, onChange, emptyLabel, options = [], children, ...select } = props;
  return (
    <select
      {...select}
      className={classNames('input', className)}
      onChange={({ target }) => onChange(target.value)}
    >
      {emptyLabel && <option value="">{emptyLabel}</option>}
      {options.map((option) => {
        const { id, name } = typeof option === 'string' ? { id: option, name: option } : option;
        return (
          <option key={id} value={id}>
            {name}
          </option>
        );
      })}
      {children}
    </select>
  );
}
