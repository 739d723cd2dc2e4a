import { isRecord } from '../base/isRecord.ts';
import type { Term } from '../model/records.ts';
import { readStoredJson, writeStoredJson } from './deviceStorage.ts';

export const ACTIVE_TERM_KEY = 'merkheft.activeTerm';

interface ChosenTerm {
  term: Term;
  /** The half-year by the calendar when the pupil chose. */
  derived: number;
}

/** The pupil's choice for the school year until the next half-year begins, else `derived`. */
export function activeTermOverride(yearId: string | null | undefined, derived: Term): Term {
  const chosen = yearId ? readChosenTerms()[yearId] : undefined;
  if (!isChosenTerm(chosen)) return derived;
  if (chosen.derived === derived) return chosen.term;
  // Former versions stored the start of some upper schools a year late, so `derived` is 1 in
  // half-year 3 and 2 in half-year 4.
  const startsYearLate = chosen.term >= 3 && chosen.derived === 1;
  return startsYearLate && derived === 2 ? 4 : derived;
}

export function saveActiveTermOverride(yearId: string, term: Term, derived: Term): void {
  writeStoredJson(ACTIVE_TERM_KEY, { ...readChosenTerms(), [yearId]: { term, derived } });
}

function readChosenTerms(): Record<string, unknown> {
  const stored = readStoredJson(ACTIVE_TERM_KEY);
  return isRecord(stored) ? stored : {};
}

function isChosenTerm(entry: unknown): entry is ChosenTerm {
  const { term, derived } = (entry ?? {}) as Partial<ChosenTerm>;
  return [1, 2, 3, 4].includes(term as number) && typeof derived === 'number';
}
