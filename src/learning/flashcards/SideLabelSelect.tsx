import { useState } from 'react';
import { FormField } from '#/shell/kit/FormField.tsx';
import { Select } from '#/shell/kit/Select.tsx';

const SIDE_LABEL_PRESETS = [
  'Deutsch',
  'Englisch',
  'Französisch',
  'Spanisch',
  'Italienisch',
  'Latein',
  'Griechisch',
  'Russisch',
  'Frage',
  'Antwort',
  'Begriff',
  'Definition',
];

/** Stands for the pupil's own label until one is typed. Saving trims it to an empty label. */
const OWN_LABEL = ' ';

interface SideLabelSelectProps {
  caption: string;
  value: string;
  onChange: (value: string) => void;
  placeholder: string;
}

/** Says what is on one side of a deck's cards: a ready-made label or the pupil's own. */
export function SideLabelSelect({ caption, value, onChange, placeholder }: SideLabelSelectProps) {
  // Keeps the text field on the page while the pupil types. Otherwise it would disappear on the way
  // to "Fragewort", since "Frage" is a ready-made label.
  const [isTyping, setIsTyping] = useState(false);
  const isOwn = value !== '' && !SIDE_LABEL_PRESETS.includes(value);

  return (
    <FormField label={caption}>
      <Select
        emptyLabel="— Keine —"
        options={SIDE_LABEL_PRESETS}
        value={isOwn ? OWN_LABEL : value}
        onChange={onChange}
      >
        <option value={OWN_LABEL}>Eigene Beschriftung …</option>
      </Select>
      {(isOwn || isTyping) && (
        <input
          className="input mt-2"
          aria-label={`Eigene Beschriftung: ${caption}`}
          // biome-ignore lint/a11y/noAutofocus: the pupil asked for this field
          autoFocus={value === OWN_LABEL}
          placeholder={placeholder}
          value={value.trim() ? value : ''}
          onChange={(event) => onChange(event.target.value)}
          onFocus={() => setIsTyping(true)}
          onBlur={() => setIsTyping(false)}
        />
      )}
    </FormField>
  );
}
