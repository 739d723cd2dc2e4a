import type { SchedulePayload } from '#/data/model/schedulePayload.ts';
import { findSubjectByName } from '#/data/subjects/findSubject.ts';
import type { NewSchoolYearInput } from '#/data/years/newSchoolYear.ts';

/**
 * Adds some of a friend's subjects as they are to a wizard's answers, with their lessons but
 * without rooms and weeks. A subject that is there already gets only the lessons.
 */
export function withFriendSubjects<
  Answers extends Pick<NewSchoolYearInput, 'subjects' | 'lessons'>,
>(answers: Answers, payload: SchedulePayload, subjectIds: string[]): Answers {
  const subjects = [...answers.subjects];
  const lessons = [...answers.lessons];
  for (const { id, createdAt: _createdAt, ...subject } of payload.subjects) {
    if (!subjectIds.includes(id)) continue;
    const chosen = findSubjectByName(subject.name, subjects);
    if (!chosen) subjects.push(subject);
    const subjectName = (chosen ?? subject).name;
    for (const { subjectId, weekday, start, end } of payload.lessons) {
      if (subjectId === id) lessons.push({ subjectName, weekday, start, end });
    }
  }
  return { ...answers, subjects, lessons };
}
