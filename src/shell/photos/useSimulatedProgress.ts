import { useState } from 'react';
import { useDelay } from '../hooks/useDelay.ts';

const MIN_PERCENT = 4;
const CREEP = { from: 92, to: 95, percent: 0.3 };

type Range = [from: number, to: number];

interface Pace {
  percent: Range;
  delayMs: Range;
}

/** A bar starts briskly and slows down; now and then it takes a larger step. */
export interface ProgressCurve {
  firstDelayMs: number;
  phases: { below: number; slowShare: number; slow: Pace; fast: Pace }[];
  /** Between the tiny steps after the last phase. */
  creepDelayMs: number;
}

/** Invents the percentage for a request that reports no progress; only `isDone` makes it 100. */
export function useSimulatedProgress(curve: ProgressCurve, isDone: boolean): number {
  const [tick, setTick] = useState({ percent: 0, delayMs: curve.firstDelayMs });
  useDelay(!isDone && tick.percent, tick.delayMs, () => setTick(nextTick(tick.percent, curve)));
  return isDone ? 100 : Math.max(MIN_PERCENT, Math.round(tick.percent));
}

function nextTick(percent: number, { phases, creepDelayMs }: ProgressCurve) {
  const phase = phases.find(({ below }) => percent < below);
  if (!phase)
    return { percent: Math.min(CREEP.to, percent + CREEP.percent), delayMs: creepDelayMs };

  const pace = Math.random() > phase.slowShare ? phase.fast : phase.slow;
  return {
    percent: Math.min(CREEP.from, percent + within(pace.percent)),
    delayMs: within(pace.delayMs),
  };
}

function within([from, to]: Range): number {
  return from + Math.random() * (to - from);
}
