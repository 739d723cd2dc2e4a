import { Palette } from 'lucide-react';
import { type ChangeEvent, useState } from 'react';
import { parseHexColor } from '#/data/base/colors.ts';
import { SUBJECT_PALETTE } from '#/data/model/schoolConstants.ts';
import { ColorSwatches } from './ColorSwatches.tsx';

interface ColorFieldProps {
  /** "#" and six hexadecimal digits. */
  value: string;
  onChange: (color: string) => void;
}

/** Takes a colour from the palette, from the device's colour chooser, or as a typed code. */
export function ColorField({ value, onChange }: ColorFieldProps) {
  /** The text in the code field; null shows the current colour there. */
  const [typed, setTyped] = useState<string | null>(null);

  function choose(color: string) {
    setTyped(null);
    onChange(color);
  }

  function type(event: ChangeEvent<HTMLInputElement>) {
    setTyped(event.target.value);
    const color = parseHexColor(event.target.value);
    if (color) onChange(color);
  }

  return (
    <div className="grid gap-4">
      <ColorSwatches colors={SUBJECT_PALETTE} value={value} onChange={choose} />
      <div className="flex gap-2">
        <span className="btn color-wheel min-h-[48px]" title="Farbrad öffnen">
          <Palette aria-hidden="true" />
          Farbrad
          <input
            type="color"
            aria-label="Farbrad"
            value={value}
            onChange={(event) => choose(event.target.value)}
          />
        </span>
        <span className="color-code">
          <input
            className="input num pl-[30px]"
            aria-label="Farbcode"
            placeholder="EF4444"
            maxLength={7}
            autoCapitalize="off"
            autoCorrect="off"
            spellCheck={false}
            aria-invalid={Boolean(typed) && !parseHexColor(typed ?? '')}
            value={typed ?? value.slice(1).toUpperCase()}
            onChange={type}
            onBlur={() => setTyped(null)}
          />
        </span>
        <span
          role="img"
          className="w-[48px] flex-none rounded-control"
          aria-label="Vorschau"
          title="Vorschau"
          style={{ background: value }}
        />
      </div>
    </div>
  );
}
