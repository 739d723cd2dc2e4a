import { FormField } from '#/shell/kit/FormField.tsx';
import { useAbitur, useChangeAbitur } from '../choices/useAbitur.ts';
import { MAX_POINTS } from '../engine/points.ts';
import type { PaperRules } from '../engine/ruleSetTypes.ts';
import { BLOCK_I_TONE } from '../parts/display.ts';
import { PointsSelect } from './PointsSelect.tsx';

/** The points of the paper that counts in Block I, where the state has one. */
export function PaperField() {
  const { abitur, calculator } = useAbitur();
  const change = useChangeAbitur();
  const { paper } = calculator;
  if (!paper) return null;

  const { maxPoints = MAX_POINTS } = paper;
  const scale = maxPoints / MAX_POINTS;

  return (
    <div className="mt-4">
      <FormField label={`${paper.name}:`} hint={hintOf(paper)}>
        <PointsSelect
          max={maxPoints}
          value={abitur.paperPoints && abitur.paperPoints * scale}
          onChange={(points) => void change(() => ({ paperPoints: points && points / scale }))}
          emptyLabel="Keine Punkte"
          tone={BLOCK_I_TONE}
        />
      </FormField>
    </div>
  );
}

function hintOf({ isVoluntary, minPoints, replaces }: PaperRules): string {
  if (isVoluntary) return `Freiwillig. Sie zählt nur mit mindestens ${minPoints} Punkten.`;
  return replaces
    ? 'Sie zählt wie zwei Halbjahre. Steht sie schon als zwei Halbjahre im W-Seminar, lass das Feld leer.'
    : 'Sie zählt in Block I doppelt.';
}
