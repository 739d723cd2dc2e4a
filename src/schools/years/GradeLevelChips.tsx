import type { SchoolType } from '#/data/model/records.ts';
import { gradeLevelShortLabel, isVorklasse } from '#/data/model/schoolConstants.ts';
import { Chip } from '#/shell/kit/Chip.tsx';
import { Chips } from '#/shell/kit/Chips.tsx';

interface GradeLevelChipsProps {
  levels: number[];
  schoolType: SchoolType;
  value: number | null;
  onChange: (level: number) => void;
}

export function GradeLevelChips({ levels, schoolType, value, onChange }: GradeLevelChipsProps) {
  return (
    <Chips wrap>
      {levels.map((level) => {
        const longName = isVorklasse(schoolType, level) ? 'Vorklasse' : undefined;
        return (
          <Chip
            key={level}
            className="min-w-13 justify-center"
            title={longName}
            aria-label={longName}
            active={level === value}
            onClick={() => onChange(level)}
          >
            {gradeLevelShortLabel(level, schoolType)}
          </Chip>
        );
      })}
    </Chips>
  );
}
