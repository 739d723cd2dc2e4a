/**
 * An average of exactly 3.575 may be calculated as 3.5749999999999997. Without this correction, it
 * would be rounded down, or stay below a limit that it has reached.
 */
export function withoutFloatError(value: number): number {
  return Math.round(value * 1e9) / 1e9;
}
