import type { ComponentProps } from 'react';
import { classNames } from './classNames.ts';

interface SelectProps extends Omit<ComponentProps<'select'>, 'onChange'> {
  onChange: (value: string) => void;
  /** What stands for no choice, the empty value. */
  emptyLabel?: string;
  /** A text is its own id. `children` are further options below these. */
  options?: readonly (string | { id: string | number; name: string })[];
}

/** The platform's menu: one of many, by its id. */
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
