import type { GradingSystem } from '#/data/model/records.ts';
import { gradeColor } from '#/data/subjects/gradeDisplay.ts';

/** A whole grade, smaller than a `GradeBadge` and without its tendency. */
export function GradeChip({ value, system }: { value: number; system: GradingSystem }) {
  return (
    <span className="gchip tone" style={{ '--tone': gradeColor(value, system) }}>
      {Math.round(value)}
    </span>
  );
}
