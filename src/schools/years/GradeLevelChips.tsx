import type { SchoolType } from '#/data/model/records.ts';
import { gradeLevelShortLabel } from '#/data/model/schoolConstants.ts';
import { Chip } from '#/shell/kit/Chip.tsx';
import { Chips } from '#/shell/kit/Chips.tsx';

/** Of the chips without a number. */
const LONG_NAMES: Record<string, string | undefined> = { Q: 'Q-Phase (12/13)', VK: 'Vorklasse' };

export interface GradeLevelChipsProps {
  levels: number[];
  schoolType: SchoolType;
  value: number | null;
  onChange: (level: number) => void;
}

export function GradeLevelChips({ levels, schoolType, value, onChange }: GradeLevelChipsProps) {
  return (
    <Chips wrap>
      {levels.map((level) => {
        const label = gradeLevelShortLabel(level, schoolType);
        return (
          <Chip
            key={level}
            className="min-w-13 justify-center"
            title={LONG_NAMES[label]}
            aria-label={LONG_NAMES[label]}
            active={level === value}
            onClick={() => onChange(level)}
          >
            {label}
          </Chip>
        );
      })}
    </Chips>
  );
}
