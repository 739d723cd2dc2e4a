/**
 * Averages are sums of fractions, so one that is exactly 3.575 may come out as 3.5749999999999997.
 * Printed or compared with a limit, it would then fall on the wrong side.
 */
export function withoutFloatError(value: number): number {
  return Math.round(value * 1e9) / 1e9;
}
