import { formatDecimal } from '#/data/subjects/gradeDisplay.ts';

export interface AverageChange {
  isBetter: boolean;
  /** Such as "↑ 0,45". */
  text: string;
}

/** Null for a gain of 0: `averageGain` returns 0 for changes that are too small to be shown. */
export function describeGain(gain: number): AverageChange | null {
  if (gain === 0) return null;
  return {
    isBetter: gain > 0,
    text: `${gain > 0 ? '↑' : '↓'} ${formatDecimal(Math.abs(gain), 2)}`,
  };
}
