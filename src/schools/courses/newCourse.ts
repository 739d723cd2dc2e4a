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
  const { subject, courseType, courseNumber } = form;
  const subjectName =
    courseSubjectName({
      subjectName: subject,
      courseType,
      name: coursePreview(form),
      courseNumber: courseNumber.trim(),
    }) ?? subject;
  // A seminar is sent with "W-Seminar" or "P-Seminar" as its subject, so its name has the real one.
  return { name: subjectName === subject ? '' : nameParts(form).join('\t'), subjectName };
}

function nameParts({ subject, courseType, teacherName, courseNumber }: CourseForm): string[] {
  return [subject, courseType, teacherName.trim(), courseNumber.trim()].filter(Boolean);
}
