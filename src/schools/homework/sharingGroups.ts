import { subjectNamesMatch } from '#/data/subjects/subjectNames.ts';

/** A class or course of the pupil. */
export interface GroupMembership {
  groupId: string;
  kind: 'klasse' | 'kurs';
  name: string;
  /** What a course teaches. */
  subjectName: string | null;
  joinedAt: number;
}

/** Where homework of a subject can go: its courses, else the classes. */
export function sharingGroupsForSubject(
  memberships: GroupMembership[],
  subjectName: string | undefined,
): GroupMembership[] {
  if (!subjectName) return [];
  const courses = memberships.filter(
    (group) => group.kind === 'kurs' && subjectNamesMatch(group.subjectName, subjectName),
  );
  return courses.length > 0 ? courses : memberships.filter(({ kind }) => kind === 'klasse');
}
