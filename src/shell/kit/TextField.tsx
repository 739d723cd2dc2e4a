import type { ComponentProps } from 'react';
import { classNames } from './classNames.ts';
import { FormField, type FormFieldProps } from './FormField.tsx';

type FieldProps<Tag extends 'input' | 'textarea'> = Omit<FormFieldProps, 'children'> &
  Omit<ComponentProps<Tag>, 'onChange'> & { onChange: (text: string) => void };

/** A `FormField` with one line of text. All other props are passed on to the `<input>`. */
export function TextField(props: FieldProps<'input'>) {
  const { label, icon, hint, error, className, onChange, ...input } = props;
  return (
    <FormField label={label} icon={icon} hint={hint} error={error}>
      <input
        {...input}
        className={classNames('input', className)}
        onChange={({ target }) => onChange(target.value)}
      />
    </FormField>
  );
}

/** A `FormField` with a text of several lines. */
export function TextAreaField(props: FieldProps<'textarea'>) {
  const { label, icon, hint, error, className, onChange, ...textarea } = props;
  return (
    <FormField label={label} icon={icon} hint={hint} error={error}>
      <textarea
        {...textarea}
        className={classNames('input', className)}
        onChange={({ target }) => onChange(target.value)}
      />
    </FormField>
  );
}
