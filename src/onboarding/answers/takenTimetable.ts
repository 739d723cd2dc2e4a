import type { SchedulePayload } from '#/data/model/schedulePayload.ts';
import { nameKey, type RecognizedLessonRow } from '#/timetable/capture/draftRows.ts';
import { resolveDraftSubjects } from '#/timetable/capture/draftSubjects.ts';
import type { OnboardingAnswers } from './answers.ts';

/** Adds the lessons read from a photo, and the subjects that are not chosen yet. */
export function withRecognizedLessons(
  answers: OnboardingAnswers,
  rows: RecognizedLessonRow[],
): OnboardingAnswers {
  const { ofRows, added } = resolveDraftSubjects(rows, answers.subjects);
  const subjects = added.map(({ name, short, color, category }) => {
    return { name, short, color, category, system: answers.system };
  });
  const lessons = rows.map(({ weekday, start, end, room }, index) => {
    return { subjectName: ofRows[index].name, weekday, start, end, room };
  });
  return withAdded(answers, { subjects, lessons });
}

/** Adds some of a friend's subjects as they are, with their lessons but without rooms and weeks. */
export function withFriendSubjects(
  answers: OnboardingAnswers,
  payload: SchedulePayload,
  subjectIds: string[],
): OnboardingAnswers {
  let result = answers;
  for (const { id, createdAt: _createdAt, ...subject } of payload.subjects) {
    if (!subjectIds.includes(id)) continue;
    const chosen = result.subjects.find(({ name }) => nameKey(name) === nameKey(subject.name));
    const subjectName = (chosen ?? subject).name;
    const lessons = payload.lessons
      .filter(({ subjectId }) => subjectId === id)
      .map(({ weekday, start, end }) => ({ subjectName, weekday, start, end }));
    result = withAdded(result, { subjects: chosen ? [] : [subject], lessons });
  }
  return result;
}

function withAdded(
  answers: OnboardingAnswers,
  { subjects, lessons }: Pick<OnboardingAnswers, 'subjects' | 'lessons'>,
): OnboardingAnswers {
  return {
    ...answers,
    subjects: [...answers.subjects, ...subjects],
    lessons: [...answers.lessons, ...lessons],
  };
}
