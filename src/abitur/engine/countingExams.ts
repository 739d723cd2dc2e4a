import type { AbiturSettings } from '#/data/model/abiturSettings.ts';
import type { Subject } from '#/data/model/records.ts';
import { examFaults, isFaultless } from './examRules.ts';
import type { BlockIIRules } from './ruleSetTypes.ts';

/** With a special learning achievement (BLL), it and four exams count, each four times. */
export const EXAMS_BESIDE_BLL = { examCount: 4, multiplier: 4 };

/**
 * The chosen subjects whose exams count. The pupil may have chosen more before the achievement
 * replaced one of them, or under other rules. Then the last ones are left out, but rather a subject
 * outside the advanced courses and one without which the state accepts the others.
 */
export function countingExamIds(
  abitur: AbiturSettings,
  subjectsById: Map<string, Subject>,
  rules: BlockIIRules,
  besideBll = hasBll(abitur, rules),
): string[] {
  const { examSubjectIds } = abitur;
  const { examCount } = besideBll ? EXAMS_BESIDE_BLL : rules;
  const surplus = examSubjectIds.length - examCount;
  if (surplus <= 0) return examSubjectIds;

  const isAdvanced = (id: string) => subjectsById.get(id)?.leistungsfach === true;
  const isSpare = (leftOut: string) => {
    const others = examSubjectIds.filter((id) => id !== leftOut);
    const subjects = others.flatMap((id) => subjectsById.get(id) ?? []);
    return isFaultless(examFaults(subjects, rules));
  };
  const rank = (id: string) => (isAdvanced(id) ? 0 : 2) + (isSpare(id) ? 1 : 0);
  const [last, ...earlier] = examSubjectIds.toReversed();
  const isP4Replaced = besideBll && rules.bllReplacesP4;
  const lastFirst = isP4Replaced ? [...earlier, last] : [last, ...earlier];
  const leftOut = lastFirst.sort((a, b) => rank(b) - rank(a)).slice(0, surplus);
  return examSubjectIds.filter((id) => !leftOut.includes(id));
}

/** The rules for as many exams as the pupil has chosen, without a special learning achievement. */
export function chosenExamRules(
  { examSubjectIds }: AbiturSettings,
  rules: BlockIIRules,
): BlockIIRules {
  return examSubjectIds.length < rules.examCount ? { ...rules, ...rules.withoutFifthExam } : rules;
}

export function hasBll({ bllEnabled }: AbiturSettings, { allowBLL }: BlockIIRules): boolean {
  return bllEnabled && allowBLL;
}
