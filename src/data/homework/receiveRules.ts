import type { AppSettings } from '../model/settings.ts';
import type { GroupMembership } from '../services/groupService.ts';
import { matchesAnySubjectName } from '../subjects/sameSubject.ts';

export type ContactHomeworkPrefs = Pick<
  AppSettings,
  | 'homeworkCourseEnabledByMembershipKey'
  | 'homeworkClassSubjectsByUserId'
  | 'homeworkClassDisabledSubjects'
  | 'homeworkCourseDisabledGroupIds'
>;

export type FriendHomeworkPrefs = Pick<
  AppSettings,
  'homeworkFriendEnabledByUserId' | 'homeworkFriendSubjectsByUserId'
>;

/** The key of the setting that switches off homework of one member of a course. */
export function membershipKey(groupId: string, userId: string): string {
  return `${groupId}:${userId}`;
}

/** Homework of classmates and course members is switched on until the pupil switches it off. */
export function isContactHomeworkEnabled(
  userId: string,
  group: Pick<GroupMembership, 'groupId' | 'kind'>,
  subjectName: string | undefined,
  ownSubjectNames: string[],
  prefs: ContactHomeworkPrefs,
): boolean {
  if (group.kind === 'kurs') {
    const key = membershipKey(group.groupId, userId);
    return (
      !prefs.homeworkCourseDisabledGroupIds.includes(group.groupId) &&
      prefs.homeworkCourseEnabledByMembershipKey[key] !== false
    );
  }

  const { homeworkClassDisabledSubjects: muted, homeworkClassSubjectsByUserId: chosen } = prefs;
  if (!subjectName || matchesAnySubjectName(subjectName, muted)) return false;
  return isWanted(subjectName, ownSubjectNames, chosen[userId]);
}

/** Homework of a friend is received only after the pupil has switched it on. */
export function wantsFriendHomework(
  ownerUserId: string,
  subjectName: string | undefined,
  ownSubjectNames: string[],
  prefs: FriendHomeworkPrefs,
): boolean {
  if (!subjectName || prefs.homeworkFriendEnabledByUserId[ownerUserId] !== true) return false;
  return isWanted(subjectName, ownSubjectNames, prefs.homeworkFriendSubjectsByUserId[ownerUserId]);
}

/** Whether the pupil has the subject and, if there is a list of chosen subjects, has chosen it. */
function isWanted(subjectName: string, ownNames: string[], chosen?: string[] | null): boolean {
  return (
    matchesAnySubjectName(subjectName, ownNames) &&
    (!chosen || matchesAnySubjectName(subjectName, chosen))
  );
}
