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

/**
 * The name and subject to send to the backend. A name is the pupil's entries, joined by tabs; if it
 * is empty, the backend joins them. A seminar is sent with its name, because its subject becomes
 * "W-Seminar" or "P-Seminar" and no longer says what it is about.
 */
export function newCourseNaming(form: CourseForm): { name: string; subjectName: string } {
  const { subject, courseType, courseNumber } = form;
  const subjectName =
    courseSubjectName({
      subjectName: subject,
      courseType,
      name: coursePreview(form),
      courseNumber: courseNumber.trim(),
    }) ?? subject;
  return { name: subjectName === subject ? '' : nameParts(form).join('\t'), subjectName };
}

function nameParts({ subject, courseType, teacherName, courseNumber }: CourseForm): string[] {
  return [subject, courseType, teacherName.trim(), courseNumber.trim()].filter(Boolean);
}
