import type { ReviewOutcome } from '#/data/decks/leitner.ts';
import { haptics } from '#/shell/touch/haptics.ts';

export const OUTCOME_TONES: Record<ReviewOutcome, string> = {
  correct: 'var(--hue-emerald)',
  partial: 'var(--hue-amber)',
  wrong: 'var(--hue-red)',
};

export const VERDICTS: Record<ReviewOutcome, string> = {
  correct: 'Richtig!',
  partial: 'Fast – kleiner Fehler',
  wrong: 'Nicht ganz',
};

export function countOutcomes(outcomes: ReviewOutcome[]): Record<ReviewOutcome, number> {
  const counts = { correct: 0, partial: 0, wrong: 0 };
  for (const outcome of outcomes) counts[outcome] += 1;
  return counts;
}

export function playOutcomeHaptic(outcome: ReviewOutcome): void {
  if (outcome === 'wrong') haptics.warning();
  else haptics.light();
}
