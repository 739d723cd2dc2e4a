import { classNames } from '#/shell/kit/classNames.ts';
import { MAX_POINTS } from '../engine/points.ts';

const POINTS = Array.from({ length: MAX_POINTS + 1 }, (_, points) => points);

interface PointsSelectProps {
  value: number | undefined;
  onChange: (points: number | undefined) => void;
  /** The option for no value. */
  emptyLabel: string;
  /** Of an entered value. */
  tone: string;
}

export function PointsSelect({ value, onChange, emptyLabel, tone }: PointsSelectProps) {
  return (
    <select
      className={classNames('input', value !== undefined && 'tone border-tone-mark bg-tone-soft')}
      style={{ '--tone': tone }}
      value={value ?? ''}
      onChange={({ target }) => onChange(target.value === '' ? undefined : Number(target.value))}
    >
      <option value="">{emptyLabel}</option>
      {POINTS.map((points) => (
        <option key={points} value={points}>
          {points} P
        </option>
      ))}
    </select>
  );
}
