import type { RecognizedLessonRow } from '#/timetable/capture/draftRows.ts';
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
  return {
    ...answers,
    subjects: [...answers.subjects, ...subjects],
    lessons: [...answers.lessons, ...lessons],
  };
}
