import { Check } from 'lucide-react';
import { FormField } from '#/shell/kit/FormField.tsx';
import { Tile } from '#/shell/kit/Tile.tsx';
import { STUDY_MODES } from './studyModes.ts';
import type { StudyModeId } from './studyOptions.ts';

interface ModeTilesProps {
  heading: string;
  modes: StudyModeId[];
  selected: StudyModeId;
  onSelect: (mode: StudyModeId) => void;
}

export function ModeTiles({ heading, modes, selected, onSelect }: ModeTilesProps) {
  return (
    <FormField label={heading}>
      <div className="mode-tiles" data-count={modes.length}>
        {modes.map((mode) => {
          const { title, description, Icon, accent } = STUDY_MODES[mode];
          return (
            <button
              key={mode}
              type="button"
              className="mode-tile tone"
              style={{ '--tone': accent }}
              aria-pressed={mode === selected}
              onClick={() => onSelect(mode)}
            >
              <Tile tone={accent} soft={mode !== selected}>
                <Icon aria-hidden="true" />
              </Tile>
              <b>{title}</b> <small>{description}</small>
              <Check className="mode-tile-check" aria-hidden="true" />
            </button>
          );
        })}
      </div>
    </FormField>
  );
}
