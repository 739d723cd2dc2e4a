import { formatDecimal } from '#/data/subjects/gradeDisplay.ts';

export interface AverageChange {
  isBetter: boolean;
  /** Such as "↑ 0,45". */
  text: string;
}

/** Null when nothing has changed; see `averageGain`. */
export function describeGain(gain: number): AverageChange | null {
  if (gain === 0) return null;
  return {
    isBetter: gain > 0,
    text: `${gain > 0 ? '↑' : '↓'} ${formatDecimal(Math.abs(gain), 2)}`,
  };
}
