import { useEffect, useState } from 'react';
import { takeAnswer } from '#/data/base/takeAnswer.ts';
import type { GroupContacts } from '#/data/homework/receivedHomework.ts';
import { fetchMembersByGroup, type GroupMember } from '#/data/services/groupMemberService.ts';
import { loadMemberships } from '#/data/services/knownMembershipsService.ts';

/**
 * The pupil's groups and the other people in them: undefined until they are loaded, null if the
 * groups could not be read. If only the people could not be read, `membersByGroup` has no entries.
 */
export function useGroupContacts(
  userId: string,
  periodId: string | null,
): GroupContacts | null | undefined {
  const [contacts, setContacts] = useState<GroupContacts | null>();

  useEffect(() => {
    let forget = () => {};
    function load() {
      forget();
      forget = takeAnswer(loadContacts(userId, periodId), setContacts);
    }
    setContacts(undefined);
    load();
    addEventListener('online', load);
    return () => {
      forget();
      removeEventListener('online', load);
    };
  }, [userId, periodId]);

  return contacts;
}

async function loadContacts(
  userId: string,
  periodId: string | null,
): Promise<GroupContacts | null> {
  const memberships = periodId ? await loadMemberships(userId, periodId) : [];
  if (!memberships) return null;
  if (!periodId || memberships.length === 0) {
    return { memberships, membersByGroup: new Map() };
  }
  const groupIds = memberships.map(({ groupId }) => groupId);
  const membersByGroup = await fetchMembersByGroup(periodId, groupIds).catch((error) => {
    console.warn('fetchMembersByGroup error:', error);
    return new Map<string, GroupMember[]>();
  });
  for (const [groupId, members] of membersByGroup) {
    membersByGroup.set(
      groupId,
      members.filter((member) => member.userId !== userId),
    );
  }
  return { memberships, membersByGroup };
}
