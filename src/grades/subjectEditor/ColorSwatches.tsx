import './subjects.css';
import { Check } from 'lucide-react';
import { readableTextColor } from '#/data/base/colors.ts';
import { withCapital } from '#/data/base/german.ts';
import { colorName } from '#/data/subjects/colorWords.ts';
import { classNames } from '#/shell/kit/classNames.ts';

interface ColorSwatchesProps {
  colors: readonly string[];
  value: string;
  onChange: (color: string) => void;
  /** Sets the columns if the colours do not fill the style sheet's rows of 8 or 16. */
  className?: string;
}

export function ColorSwatches({ colors, value, onChange, className }: ColorSwatchesProps) {
  return (
    <div className={classNames('color-swatches', className)}>
      {colors.map((color) => (
        <button
          key={color}
          type="button"
          aria-label={withCapital(colorName(color))}
          aria-pressed={color === value}
          style={{ background: color, color: readableTextColor(color) }}
          onClick={() => onChange(color)}
        >
          {color === value && <Check aria-hidden="true" />}
        </button>
      ))}
    </div>
  );
}
