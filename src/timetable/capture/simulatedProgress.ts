/** From and to. */
type Range = [number, number];

interface Pace {
  percent: Range;
  delayMs: Range;
}

/** The bar starts briskly and slows down; now and then it takes a larger step. */
const PHASES: { below: number; slowShare: number; slow: Pace; fast: Pace }[] = [
  {
    below: 28,
    slowShare: 0.3,
    slow: { percent: [1, 3], delayMs: [180, 400] },
    fast: { percent: [3.5, 8], delayMs: [180, 400] },
  },
  {
    below: 72,
    slowShare: 0.55,
    slow: { percent: [0.8, 3], delayMs: [220, 440] },
    fast: { percent: [3.5, 9], delayMs: [350, 700] },
  },
  {
    below: 92,
    slowShare: 0.65,
    slow: { percent: [0.5, 1.7], delayMs: [300, 550] },
    fast: { percent: [2, 4.5], delayMs: [450, 800] },
  },
];

export interface ProgressTick {
  percent: number;
  /** Until the next tick. */
  delayMs: number;
}

export const FIRST_TICK: ProgressTick = { percent: 0, delayMs: 100 };

/** The request reports no progress, so the bar makes it up. It never reaches its end by itself. */
export function nextProgressTick({ percent }: ProgressTick): ProgressTick {
  const phase = PHASES.find(({ below }) => percent < below);
  if (!phase) return { percent: Math.min(95, percent + 0.3), delayMs: 700 };

  const pace = Math.random() > phase.slowShare ? phase.fast : phase.slow;
  return { percent: Math.min(92, percent + within(pace.percent)), delayMs: within(pace.delayMs) };
}

function within([from, to]: Range): number {
  return from + Math.random() * (to - from);
}
