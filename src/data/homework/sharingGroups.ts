import type { Subject, Task } from '../model/records.ts';
import type { GroupMembership } from '../services/groupService.ts';
import { areSameSubject } from '../subjects/sameSubject.ts';
import { addsOtherWords, isCommonWork } from './commonWork.ts';

type TaskText = Pick<Task, 'title' | 'description'>;

/**
 * Whether a new task is shared unless the pupil decides otherwise: only homework that is plainly
 * for everybody. `namedSubject` is the subject that the pupil has named. One that the app assumes,
 * such as that of the running lesson, can be wrong.
 */
export function isSharedByDefault(
  task: TaskText & Pick<Task, 'kind'>,
  namedSubject: Subject | undefined,
): boolean {
  const canBeShared = namedSubject !== undefined && !namedSubject.isCustom;
  return task.kind === 'hausaufgabe' && canBeShared && isCommonWork(textOf(task));
}

/** Whether shared homework stays shared after a change of its text, unless the pupil decides so. */
export function staysShared(before: TaskText, after: TaskText): boolean {
  return !addsOtherWords(textOf(before), textOf(after));
}

/** All that others read of a task. */
function textOf({ title, description = '' }: TaskText): string {
  return `${title}\n${description}`;
}

/** The groups with which a subject's homework can be shared: its courses, else the classes. */
export function sharingGroupsForSubject(
  memberships: GroupMembership[],
  subjectName: string | undefined,
): GroupMembership[] {
  if (!subjectName) return [];
  const fittingGroups = memberships.filter((group) => fitsSubject(group, subjectName));
  const courses = fittingGroups.filter(({ kind }) => kind === 'kurs');
  return courses.length > 0 ? courses : fittingGroups;
}

/** A class fits every subject. */
export function fitsSubject({ kind, ...group }: GroupMembership, subjectName: string): boolean {
  return kind === 'klasse' || areSameSubject(group.subjectName, subjectName);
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
