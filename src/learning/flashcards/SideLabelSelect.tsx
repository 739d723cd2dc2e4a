import { useState } from 'react';
import { FormField } from '#/shell/kit/FormField.tsx';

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

/** An own label that is not typed yet. Saving trims it away. */
const OWN_LABEL = ' ';

interface SideLabelSelectProps {
  caption: string;
  value: string;
  onChange: (value: string) => void;
  placeholder: string;
}

/** Says what is on one side of a deck's cards: a ready-made label or the pupil's own. */
export function SideLabelSelect({ caption, value, onChange, placeholder }: SideLabelSelectProps) {
  // Keeps the field while it has the focus: "Fragewort" begins with the ready-made label "Frage".
  const [isTyping, setIsTyping] = useState(false);
  const isOwn = value !== '' && !SIDE_LABEL_PRESETS.includes(value);

  return (
    <FormField label={caption}>
      <select
        className="input"
        value={isOwn ? OWN_LABEL : value}
        onChange={(event) => onChange(event.target.value)}
      >
        <option value="">— Keine —</option>
        {SIDE_LABEL_PRESETS.map((label) => (
          <option key={label}>{label}</option>
        ))}
        <option value={OWN_LABEL}>Eigene Beschriftung …</option>
      </select>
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
