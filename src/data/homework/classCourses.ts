import type { GroupMembership } from '../services/groupService.ts';
import { areSameSubject, matchesAnySubjectName } from '../subjects/sameSubject.ts';
import { courseSubjectsOf } from './sharingGroups.ts';

/** A course in which a classmate is. */
export interface ClassCourse {
  groupId: string;
  subjectName: string;
}

/** Courses of classmates in a subject that the pupil has, but not in a course. */
export interface CourseHint {
  /** As the pupil calls it: the course's name was typed by others, and can be an insult. */
  subjectName: string;
  groupIds: string[];
}

/** The first of the pupil's subjects with a course that the pupil has not declined. */
export function findCourseHint(
  courses: ClassCourse[],
  ownSubjectNames: string[],
  declinedIds: string[],
): CourseHint | null {
  const openCourses = courses.filter(({ groupId }) => !declinedIds.includes(groupId));
  for (const subjectName of ownSubjectNames) {
    const groupIds = openCourses
      .filter((course) => areSameSubject(course.subjectName, subjectName))
      .map(({ groupId }) => groupId);
    if (groupIds.length > 0) return { subjectName, groupIds };
  }
  return null;
}

/** Whoever is in a course of a subject does not need another one. */
export function coursesToJoin(
  courses: ClassCourse[],
  memberships: GroupMembership[],
): ClassCourse[] {
  const ownCourseSubjects = courseSubjectsOf(memberships);
  return courses.filter(
    ({ subjectName }) => !matchesAnySubjectName(subjectName, ownCourseSubjects),
  );
}
