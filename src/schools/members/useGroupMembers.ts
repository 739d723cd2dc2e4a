import { useEffect, useState } from 'react';
import { backendFailureText } from '#/data/clients/connectionFailure.ts';
import { courseSubjectsOf } from '#/data/homework/sharingGroups.ts';
import {
  fetchGroupMembersForPeriod,
  fetchHomeworkSharingContactCoursesForPeriod,
  fetchMyBlockedUserIds,
  type GroupMember,
} from '#/data/services/groupMemberService.ts';
import { fetchMyGroupMembershipsForPeriod, type Group } from '#/data/services/groupService.ts';
import { fetchNudgeableFriendIds } from '#/social/presence/presenceService.ts';

/** The subjects that are taken as courses: their homework is not shared through the class. */
export interface CourseSubjects {
  mine: string[];
  byUser: Map<string, string[]>;
}

/** The members of a group and what their rows need. Each part is null or empty while it loads. */
export function useGroupMembers(
  { id: groupId, kind }: Group,
  periodId: string,
  onError: (text: string) => void,
) {
  const [members, setMembers] = useState<GroupMember[] | null>(null);
  const [courseSubjects, setCourseSubjects] = useState<CourseSubjects | null>(null);
  const [blockedIds, setBlockedIds] = useState(new Set<string>());
  const [nudgeableIds, setNudgeableIds] = useState(new Set<string>());

  useEffect(() => {
    const failWith =
      <Value>(value: Value) =>
      (cause: Error) => {
        onError(backendFailureText(cause));
        return value;
      };
    void fetchGroupMembersForPeriod(periodId, groupId).catch(failWith([])).then(setMembers);
    void fetchMyBlockedUserIds().catch(failWith(new Set<string>())).then(setBlockedIds);
    void fetchNudgeableFriendIds().then((ids) => ids && setNudgeableIds(ids));
    if (kind !== 'klasse') return;
    void fetchCourseSubjects(periodId)
      .catch(failWith({ mine: [], byUser: new Map() }))
      .then(setCourseSubjects);
  }, [groupId, kind, periodId, onError]);

  return { members, courseSubjects, blockedIds, setBlockedIds, nudgeableIds };
}

async function fetchCourseSubjects(periodId: string): Promise<CourseSubjects> {
  const [byUser, memberships] = await Promise.all([
    fetchHomeworkSharingContactCoursesForPeriod(periodId),
    fetchMyGroupMembershipsForPeriod(periodId),
  ]);
  return { mine: courseSubjectsOf(memberships), byUser };
}
