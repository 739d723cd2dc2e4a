import { halfYearKey } from '#/data/model/abiturSettings.ts';
import type { Subject } from '#/data/model/records.ts';
import { HALF_YEARS_PER_SUBJECT, type HalfYearResult } from './halfYearResults.ts';
import { clampPoints } from './points.ts';
import type { PaperRules } from './ruleSetTypes.ts';
import { subjectKinds } from './subjectKinds.ts';

/** The paper that counts in Block I in some states. */
export interface PaperInBlockI {
  /** The part of Block I that belongs to it. */
  share: number;
  /** 0 while it does not count. */
  points: number;
  /** How many half-year results it replaces. */
  replacedCount: number;
  /** Results that do not count beside it. */
  replacedKeys: Set<string>;
  /** Every pupil has to write it, and its result is missing. */
  isMissing: boolean;
}

const REPLACED_COUNT = 2;

export function paperInBlockI(
  rules: PaperRules | undefined,
  entered: number | undefined,
  subjects: Subject[],
  hjl: HalfYearResult[],
): PaperInBlockI {
  const paper = { share: 0, points: 0, replacedCount: 0, replacedKeys: new Set<string>() };
  if (!rules) return { ...paper, isMissing: false };

  const { share, replaces, minPoints = 0, isVoluntary = false } = rules;
  const ids = subjects
    .filter((subject) => replaces && subjectKinds(subject).includes(replaces))
    .map(({ id }) => id);
  const ofSubject = hjl.filter(({ subjectId }) => ids.includes(subjectId));
  if (entered !== undefined && entered >= minPoints) {
    const replaced = ofSubject.filter(({ term }) => term > 2);
    return {
      share,
      points: clampPoints(entered),
      replacedCount: replaces ? REPLACED_COUNT : 0,
      replacedKeys: new Set(replaced.map(halfYearKey)),
      isMissing: false,
    };
  }
  // Before the paper had a field of its own, it was entered as two results of its subject.
  const isAmongResults = ofSubject.length >= HALF_YEARS_PER_SUBJECT;
  return { ...paper, share: replaces ? 0 : share, isMissing: !isVoluntary && !isAmongResults };
}
