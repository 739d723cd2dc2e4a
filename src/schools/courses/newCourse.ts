import { courseSubjectName } from '#/data/subjects/subjectNames.ts';

/** What the pupil enters for a course; empty texts mean none. */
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
 * Name and subject as the backend gets them. It names a course itself when the name is empty, but
 * the name of a seminar would then lack the subject that the seminar is about.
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
