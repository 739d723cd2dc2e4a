import { useEffect, useState } from 'react';
import { takeAnswer } from '#/data/base/takeAnswer.ts';
import type { GroupContacts } from '#/data/homework/receivedHomework.ts';
import {
  fetchHomeworkSharingContactCoursesForPeriod,
  fetchMembersByGroup,
} from '#/data/services/groupMemberService.ts';
import { loadMemberships } from '#/data/services/knownMembershipsService.ts';

/** The pupil's groups and the other people in them; null while they load. */
export function useGroupContacts(userId: string, periodId: string | null): GroupContacts | null {
  const [contacts, setContacts] = useState<GroupContacts | null>(null);

  useEffect(() => {
    setContacts(null);
    return takeAnswer(loadContacts(userId, periodId), setContacts);
  }, [userId, periodId]);

  return contacts;
}

/** A part that cannot be read is returned empty. */
async function loadContacts(userId: string, periodId: string | null): Promise<GroupContacts> {
  const memberships = (periodId && (await loadMemberships(userId, periodId))) || [];
  if (!periodId || memberships.length === 0) {
    return { memberships, membersByGroup: new Map(), courseSubjectsByUser: new Map() };
  }
  const groupIds = memberships.map(({ groupId }) => groupId);
  const [membersByGroup, courseSubjectsByUser] = await Promise.all([
    orEmpty(fetchMembersByGroup(periodId, groupIds)),
    orEmpty(fetchHomeworkSharingContactCoursesForPeriod(periodId)),
  ]);
  for (const [groupId, members] of membersByGroup) {
    membersByGroup.set(
      groupId,
      members.filter((member) => member.userId !== userId),
    );
  }
  return { memberships, membersByGroup, courseSubjectsByUser };
}

function orEmpty<Value>(reading: Promise<Map<string, Value>>): Promise<Map<string, Value>> {
  return reading.catch((error) => {
    console.warn('loadContacts error:', error);
    return new Map();
  });
}
