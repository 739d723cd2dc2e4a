import { Select } from '#/shell/kit/Select.tsx';
import { MAX_POINTS } from '../engine/points.ts';

const POINTS = Array.from({ length: MAX_POINTS + 1 }, (_, id) => ({ id, name: `${id} P` }));

interface PointsSelectProps {
  value: number | undefined;
  onChange: (points: number | undefined) => void;
  /** The text of the option for no value. */
  emptyLabel: string;
  /** The tone of an entered value. */
  tone: string;
}

export function PointsSelect({ value, onChange, emptyLabel, tone }: PointsSelectProps) {
  return (
    <Select
      className={value === undefined ? undefined : 'tone border-tone-mark bg-tone-soft'}
      style={{ '--tone': tone }}
      emptyLabel={emptyLabel}
      options={POINTS}
      value={value ?? ''}
      onChange={(points) => onChange(points === '' ? undefined : Number(points))}
    />
  );
}
