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
 * The name and subject to send to the backend. When the name is empty, the backend joins the other
 * entries with tabs. A seminar's subject is sent as "W-Seminar" or "P-Seminar", so its name is
 * joined here, to contain the real subject, such as Deutsch.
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
