import type { Subject } from '#/data/model/records.ts';
import { isGermanOrMaths } from './subjectClasses.ts';

/** The exam subjects taken orally: the pupil's list, or else the state's default. */
export function oralExamSubjectSet(
  examSubjectIds: string[],
  subjectsById: Map<string, Subject>,
  writtenExamCount: number | undefined,
  oralExamSubjectIds: string[] | undefined,
): Set<string> {
  if (oralExamSubjectIds)
    return new Set(oralExamSubjectIds.filter((id) => examSubjectIds.includes(id)));
  if (writtenExamCount === undefined) return new Set();

  // German and Maths are always written; the first other subjects fill the written places left.
  const others = examSubjectIds.filter((id) => {
    const subject = subjectsById.get(id);
    return !subject || !isGermanOrMaths(subject);
  });
  const writtenLeft = writtenExamCount - (examSubjectIds.length - others.length);
  return new Set(others.slice(Math.max(0, writtenLeft)));
}
