import type { AbiturSettings } from '#/data/model/abiturSettings.ts';
import type { Subject } from '#/data/model/records.ts';
import { countingExamIds, EXAMS_BESIDE_BLL, hasBll } from './countingExams.ts';
import { type ExamFaults, examFaults, isFaultless } from './examRules.ts';
import type { BlockIIRules } from './ruleSetTypes.ts';
import { bringInGroup, isGermanOrMaths } from './subjectClasses.ts';
import { type SubjectKind, subjectKinds } from './subjectKinds.ts';

/** What the state does not accept about the chosen exams; null where that is not known for sure. */
export function chosenExamFaults(
  abitur: AbiturSettings,
  subjectsById: Map<string, Subject>,
  rules: BlockIIRules,
): ExamFaults | null {
  if (!rules.examSubjects) return null;
  const examIds = countingExamIds(abitur, subjectsById, rules);
  const subjects = examIds.flatMap((id) => subjectsById.get(id) ?? []);
  const faults = examFaults(subjects, rules);
  // An achievement that replaces an exam may cover what the other exams lack, and so may a subject
  // that the app does not know.
  const isReplaced = hasBll(abitur, rules) && rules.examCount > EXAMS_BESIDE_BLL.examCount;
  const isUnknown = subjects.some((subject) => bringInGroup(subject) === 'sonstige');
  // Another notice asks the pupil to mark the advanced course on which the demands depend.
  const isUnmarked =
    rules.examSubjects.demands.flat().some((demand) => demand.isAdvanced) &&
    ![...subjectsById.values()].some((one) => one.leistungsfach && !isGermanOrMaths(one));
  const isUnclear = isReplaced || isUnknown || isUnmarked;
  return isUnclear && !isFaultless(faults) ? null : faults;
}

/** How many exams are written; the others are oral. */
export function writtenExamCount(abitur: AbiturSettings, rules: BlockIIRules): number {
  const isWrittenReplaced = hasBll(abitur, rules) && rules.bllReplacesP4;
  return rules.written.count - (isWrittenReplaced ? 1 : 0);
}

/**
 * The exams taken orally: those that the pupil chose, and those for which the state has no written
 * place left.
 */
export function oralExamIds(
  abitur: AbiturSettings,
  subjectsById: Map<string, Subject>,
  rules: BlockIIRules,
): string[] {
  const examIds = countingExamIds(abitur, subjectsById, rules);
  const isChosen = (id: string) => abitur.oralExamSubjectIds?.includes(id) === true;
  const others = writtenFirst(
    examIds.filter((id) => !isChosen(id)),
    subjectsById,
    rules,
  );
  return [...examIds.filter(isChosen), ...others.slice(writtenExamCount(abitur, rules))];
}

/**
 * The oral exams after one exam was switched. An exam that becomes written takes the place of another
 * one if the state has no more written exams.
 */
export function switchedOralExamIds(
  switchedId: string,
  abitur: AbiturSettings,
  subjectsById: Map<string, Subject>,
  rules: BlockIIRules,
): string[] {
  const oralIds = oralExamIds(abitur, subjectsById, rules);
  if (!oralIds.includes(switchedId)) return [...oralIds, switchedId];

  const stillOral = oralIds.filter((id) => id !== switchedId);
  const examIds = countingExamIds(abitur, subjectsById, rules);
  const others = examIds.filter((id) => !oralIds.includes(id));
  const places = writtenExamCount(abitur, rules) - 1;
  return [...stillOral, ...writtenFirst(others, subjectsById, rules).slice(places)];
}

function writtenFirst(
  examIds: string[],
  subjectsById: Map<string, Subject>,
  { written: { first = [], last = [] } }: BlockIIRules,
): string[] {
  const rank = (id: string) => {
    const subject = subjectsById.get(id);
    const kinds = subject ? subjectKinds(subject) : [];
    const isOf = (wanted: SubjectKind[]) => kinds.some((kind) => wanted.includes(kind));
    if (subject?.leistungsfach || isOf(first)) return 0;
    return isOf(last) ? 2 : 1;
  };
  return examIds.toSorted((a, b) => rank(a) - rank(b));
}
