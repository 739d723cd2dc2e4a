import { create } from 'zustand';
import type { PeriodPair } from './transitionService.ts';

/** Transitions with nothing left to ask: the pupil has answered, or had no course to decide about. */
const usePromptedTransitions = create(() => ({ keys: [] as string[] }));

export function markTransitionPrompted(pair: PeriodPair): void {
  usePromptedTransitions.setState(({ keys }) => ({ keys: [...keys, keyOf(pair)] }));
}

export function wasTransitionPrompted(pair: PeriodPair): boolean {
  return usePromptedTransitions.getState().keys.includes(keyOf(pair));
}

export function useWasTransitionPrompted(pair: PeriodPair | null): boolean {
  return usePromptedTransitions(({ keys }) => pair !== null && keys.includes(keyOf(pair)));
}

function keyOf({ fromPeriodId, toPeriodId }: PeriodPair): string {
  return `${fromPeriodId}:${toPeriodId}`;
}
