import { isRecord } from '../base/isRecord.ts';
import type { Term } from '../model/records.ts';
import { readStoredJson, writeStoredJson } from './deviceStorage.ts';

export const ACTIVE_TERM_KEY = 'merkheft.activeTerm';

/** `term` is what the pupil chose, `derived` the half-year by the calendar at that time. */
interface ChosenTerm {
  term: Term;
  derived: number;
}

/** The pupil's choice for the school year until the next half-year begins, else `derived`. */
export function activeTermOverride(yearId: string | null | undefined, derived: Term): Term {
  const chosen = yearId ? readChosenTerms()[yearId] : undefined;
  if (!isChosenTerm(chosen)) return derived;
  if (chosen.derived === derived) return chosen.term;
  // Former versions of the app stored the start of class 13 as the start of the upper school if the
  // setup was in class 13. `derived` counts from there: 1 in half-year 3, and 2 in half-year 4.
  // Such a year can be recognised by a choice of 3 or 4 while `derived` was 1.
  const isYearAhead = chosen.term >= 3 && chosen.derived === 1 && derived === 2;
  return isYearAhead ? 4 : derived;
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
