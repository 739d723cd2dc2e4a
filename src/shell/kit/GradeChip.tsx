import type { GradingSystem } from '#/data/model/records.ts';
import { gradeColor } from '#/data/subjects/gradeDisplay.ts';

/** A whole grade without "+" or "−", smaller than a `GradeBadge`. */
export function GradeChip({ value, system }: { value: number; system: GradingSystem }) {
  return (
    <span className="gchip tone" style={{ '--tone': gradeColor(value, system) }}>
      {Math.round(value)}
    </span>
  );
}
