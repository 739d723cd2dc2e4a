import { toggleInList } from '#/data/base/toggleInList.ts';
import type { AbiturSettings } from '#/data/model/abiturSettings.ts';
import type { Subject } from '#/data/model/records.ts';
import { switchedOralExamIds } from '../engine/examChoice.ts';
import type { BlockIIRules } from '../engine/ruleSetTypes.ts';

/** Receives the stored choices, so that quick taps do not undo each other. */
export type AbiturChange = (current: AbiturSettings) => Partial<AbiturSettings>;

/** A subject that is removed from the exams keeps its exam points and its date. */
export function toggleExamSubject(subjectId: string, examCount: number): AbiturChange {
  return ({ examSubjectIds: ids }) => {
    if (ids.includes(subjectId)) return { examSubjectIds: toggleInList(ids, subjectId) };
    if (ids.length >= examCount) return {};
    return { examSubjectIds: [...ids, subjectId], examSubjectsDeferred: false };
  };
}

/** Stores the whole list of oral exams. */
export function toggleOralExam(
  subjectId: string,
  subjectsById: Map<string, Subject>,
  examRules: BlockIIRules,
): AbiturChange {
  return (current) => ({
    oralExamSubjectIds: switchedOralExamIds(subjectId, current, subjectsById, examRules),
  });
}

export function toggleFullSubject(subjectId: string): AbiturChange {
  return ({ fullSubjectIds }) => ({ fullSubjectIds: toggleInList(fullSubjectIds, subjectId) });
}

export function toggleStrike(halfYearKey: string): AbiturChange {
  return ({ struckKeys }) => ({ struckKeys: toggleInList(struckKeys, halfYearKey) });
}

/** Without a value, the subject's entry is removed. */
export function setExamEntry(
  field: 'examPoints' | 'examOralPoints' | 'examDates',
  subjectId: string,
  value: number | undefined,
): AbiturChange {
  return (current) => {
    const entries = { ...current[field] };
    if (value === undefined) delete entries[subjectId];
    else entries[subjectId] = value;
    return { [field]: entries };
  };
}
