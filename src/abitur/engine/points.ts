import { clamp } from '#/data/base/clamp.ts';
import { withoutFloatError } from '#/data/base/rounding.ts';
import { OBERSTUFE_PASS_POINTS } from '#/data/subjects/gradeScales.ts';

export const MAX_POINTS = 15;

interface HasPoints {
  points: number;
}

export function clampPoints(value: number): number {
  return clamp(value, 0, MAX_POINTS);
}

/** Halves go toward the larger value, also below zero. */
export function roundWhole(value: number): number {
  // Adding 0 turns -0 into 0.
  return Math.round(withoutFloatError(value)) + 0;
}

export function roundToTenth(value: number): number {
  return roundWhole(value * 10) / 10;
}

export function sumOf<Item>(items: Item[], value: (item: Item) => number): number {
  return items.reduce((sum, item) => sum + value(item), 0);
}

export function sumOfPoints(results: HasPoints[]): number {
  return sumOf(results, ({ points }) => points);
}

/** Highest first; equal points keep their order. */
export function byPoints<Result extends HasPoints>(results: Result[]): Result[] {
  return results.toSorted((a, b) => b.points - a.points);
}

export function isDeficit({ points }: HasPoints): boolean {
  return points < OBERSTUFE_PASS_POINTS;
}

export function countDeficits(results: HasPoints[]): number {
  return results.filter(isDeficit).length;
}

export function hasZeroResult(results: HasPoints[]): boolean {
  return results.some(({ points }) => points === 0);
}
