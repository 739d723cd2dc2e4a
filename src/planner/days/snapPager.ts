/** How many steps the position is from the origin; 0 while the pager is hidden and `step` is 0. */
export function snapIndex(position: number, origin: number, step: number): number {
  return step > 0 ? Math.round((position - origin) / step) : 0;
}

/** The value nearest to `target`; of two equally near ones, the earlier in the list. */
export function nearestValue(values: number[], target: number): number {
  return values.reduce((best, value) =>
    Math.abs(value - target) < Math.abs(best - target) ? value : best,
  );
}
