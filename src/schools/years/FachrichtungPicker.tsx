import {
  Briefcase,
  Cog,
  Globe,
  HeartHandshake,
  Leaf,
  type LucideIcon,
  Palette,
  PenLine,
  Stethoscope,
} from 'lucide-react';
import { useState } from 'react';
import { FACHRICHTUNGEN } from '#/data/years/schoolSetup.ts';
import { Chip } from '#/shell/kit/Chip.tsx';
import { Chips } from '#/shell/kit/Chips.tsx';
import { FormField } from '#/shell/kit/FormField.tsx';

const FACHRICHTUNG_ICONS: Record<string, LucideIcon> = {
  Technik: Cog,
  'Wirtschaft und Verwaltung': Briefcase,
  Sozialwesen: HeartHandshake,
  Gesundheit: Stethoscope,
  Gestaltung: Palette,
  'Agrarwirtschaft, Bio- und Umwelttechnologie': Leaf,
  'Internationale Wirtschaft': Globe,
};

interface FachrichtungPickerProps {
  /** One of `FACHRICHTUNGEN`, a typed text, or empty. */
  value: string;
  onChange: (fachrichtung: string) => void;
}

export function FachrichtungPicker({ value, onChange }: FachrichtungPickerProps) {
  const [isOwnOpen, setIsOwnOpen] = useState(value !== '' && !FACHRICHTUNGEN.includes(value));

  function choose(name: string) {
    setIsOwnOpen(false);
    onChange(!isOwnOpen && name === value ? '' : name);
  }

  function openOwn() {
    if (!isOwnOpen) onChange('');
    setIsOwnOpen(true);
  }

  return (
    <FormField
      label={
        <>
          Fachrichtung <span className="ml-auto font-normal text-muted">freiwillig</span>
        </>
      }
    >
      <Chips wrap>
        {FACHRICHTUNGEN.map((name) => {
          const Icon = FACHRICHTUNG_ICONS[name];
          return (
            <Chip
              key={name}
              className="max-w-full"
              icon={<Icon />}
              active={!isOwnOpen && name === value}
              onClick={() => choose(name)}
            >
              <span className="cut">{name}</span>
            </Chip>
          );
        })}
        <Chip icon={<PenLine />} active={isOwnOpen} onClick={openOwn}>
          Andere …
        </Chip>
      </Chips>
      {isOwnOpen && (
        <input
          className="input mt-2"
          placeholder="z. B. Ingenieurwissenschaften"
          // biome-ignore lint/a11y/noAutofocus: the pupil has just asked for this field
          autoFocus
          maxLength={60}
          value={value}
          onChange={({ target }) => onChange(target.value)}
        />
      )}
    </FormField>
  );
}
