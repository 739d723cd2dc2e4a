import { Select } from '#/shell/kit/Select.tsx';
import { MAX_POINTS } from '../engine/points.ts';

interface PointsSelectProps {
  value: number | undefined;
  onChange: (points: number | undefined) => void;
  /** The text of the option for no value. */
  emptyLabel: string;
  max?: number;
  /** The tone of an entered value. */
  tone: string;
}

export function PointsSelect(props: PointsSelectProps) {
  const { value, onChange, emptyLabel, max = MAX_POINTS, tone } = props;
  return (
    <Select
      className={value === undefined ? undefined : 'tone border-tone-mark bg-tone-soft'}
      style={{ '--tone': tone }}
      emptyLabel={emptyLabel}
      options={Array.from({ length: max + 1 }, (_, id) => ({ id, name: `${id} P` }))}
      value={value ?? ''}
      onChange={(points) => onChange(points === '' ? undefined : Number(points))}
    />
  );
}
