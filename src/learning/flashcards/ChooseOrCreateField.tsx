import { FormField } from '#/shell/kit/FormField.tsx';
import { Select } from '#/shell/kit/Select.tsx';

const NEW = '+new';

/** The `id` of a record, the name of a record to create on saving, or neither. */
export interface Choice {
  id?: string;
  /** Set while "new" is chosen, even if the name is still empty. */
  newName?: string;
}

interface ChooseOrCreateFieldProps {
  label: string;
  noneLabel: string;
  newLabel: string;
  nameLabel: string;
  options: { id: string; name: string }[];
  value: Choice;
  onChange: (choice: Choice) => void;
}

/** Chooses a folder or a topic, or names a new one. */
export function ChooseOrCreateField(props: ChooseOrCreateFieldProps) {
  const { value, onChange, nameLabel } = props;
  const choose = (id: string) => onChange(id === NEW ? { newName: '' } : { id: id || undefined });

  return (
    <FormField label={props.label}>
      <Select
        emptyLabel={props.noneLabel}
        options={props.options}
        value={value.newName === undefined ? (value.id ?? '') : NEW}
        onChange={choose}
      >
        <option value={NEW}>{props.newLabel}</option>
      </Select>
      {value.newName !== undefined && (
        <input
          className="input mt-2"
          // biome-ignore lint/a11y/noAutofocus: the pupil asked for this field
          autoFocus
          aria-label={nameLabel}
          placeholder={nameLabel}
          value={value.newName}
          onChange={(event) => onChange({ newName: event.target.value })}
        />
      )}
    </FormField>
  );
}

/** Returns the chosen id. A new record is created first, unless its name is blank. */
export async function resolveChoice(
  { id, newName }: Choice,
  create: (name: string) => Promise<{ id: string }>,
): Promise<string | undefined> {
  return newName?.trim() ? (await create(newName.trim())).id : id;
}
