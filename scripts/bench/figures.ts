/** As slow as a phone of some years ago. */
export const CPU_SLOWDOWN = 4;

export function median(values: number[]): number {
  return values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)];
}

/** With a decimal only where it matters. */
export function ms(time: number): string {
  return `${time.toFixed(time < 20 ? 1 : 0)} ms`;
}

export function ratio(value: number, floor: number): string {
  return `${(value / floor).toFixed(2)} times`;
}
