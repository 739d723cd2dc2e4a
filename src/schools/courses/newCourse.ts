import { courseSubjectName } from '#/data/subjects/subjectNames.ts';

/** What the pupil enters for a course. A text is empty if there is none. */
export interface CourseForm {
  subject: string;
  courseType: string;
  teacherName: string;
  courseNumber: string;
}

export const EMPTY_COURSE_FORM: CourseForm = {
  subject: '',
  courseType: '',
  teacherName: '',
  courseNumber: '',
};

export function coursePreview(form: CourseForm): string {
  return nameParts(form).join(' ');
}

/** The name and subject to send to the backend, which names the course if the name is empty. */
export function newCourseNaming(form: CourseForm): { name: string; subjectName: string } {
  const { subject: chosenSubject, courseType, courseNumber } = form;
  const subjectName =
    courseSubjectName({
      subjectName: chosenSubject,
      courseType,
      name: coursePreview(form),
      courseNumber: courseNumber.trim(),
    }) ?? chosenSubject;
  if (subjectName === chosenSubject) return { name: '', subjectName };
  // Only the name tells the chosen subject: `subjectName` is now "W-Seminar" or "P-Seminar".
  return { name: nameParts(form).join('\t'), subjectName };
}

function nameParts({ subject, courseType, teacherName, courseNumber }: CourseForm): string[] {
  return [subject, courseType, teacherName.trim(), courseNumber.trim()].filter(Boolean);
}
