import type { SchedulePayload } from '#/data/model/schedulePayload.ts';
import type { NewSchoolYearInput } from '#/data/years/newSchoolYear.ts';
import { nameKey } from '../capture/draftRows.ts';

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
    const chosen = subjects.find(({ name }) => nameKey(name) === nameKey(subject.name));
    if (!chosen) subjects.push(subject);
    const subjectName = (chosen ?? subject).name;
    for (const { subjectId, weekday, start, end } of payload.lessons) {
      if (subjectId === id) lessons.push({ subjectName, weekday, start, end });
    }
  }
  return { ...answers, subjects, lessons };
}
