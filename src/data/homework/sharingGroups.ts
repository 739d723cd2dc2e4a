import type { Subject, Task } from '../model/records.ts';
import type { GroupMembership } from '../services/groupService.ts';
import { subjectNamesMatch } from '../subjects/subjectNames.ts';
import { soundsPrivate } from './privateWords.ts';

/**
 * Whether a new task is shared unless the pupil decides otherwise. `namedSubject` is the subject
 * that the pupil has named: one that the app assumes, such as that of the running lesson, would
 * send a private note to the class.
 */
export function isSharedByDefault(
  { kind, title }: Pick<Task, 'kind' | 'title'>,
  namedSubject: Subject | undefined,
): boolean {
  const canBeShared = namedSubject !== undefined && !namedSubject.isCustom;
  return kind === 'hausaufgabe' && canBeShared && !soundsPrivate(title);
}

/** The groups with which a subject's homework can be shared: its courses, else the classes. */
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

export function courseSubjectsOf(memberships: GroupMembership[]): string[] {
  return memberships.flatMap(({ kind, subjectName }) => (kind === 'kurs' && subjectName) || []);
}

/** The chosen mode; by default "klasse", or "friends" if the pupil is in no class or course. */
export function homeworkSharingMode(
  chosen: 'friends' | 'klasse' | undefined,
  memberships: GroupMembership[],
): 'friends' | 'klasse' {
  return chosen ?? (memberships.length > 0 ? 'klasse' : 'friends');
}

/** The name of a group for display. Tabs separate the parts of a course's name. */
export function groupLabel({ name }: { name: string }): string {
  return name.split('\t').join(' · ');
}
