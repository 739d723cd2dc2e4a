import { useEffect, useState } from 'react';
import { backendFailureText } from '#/data/clients/connectionFailure.ts';
import {
  fetchGroupMembersForPeriod,
  fetchMyBlockedUserIds,
  type GroupMember,
} from '#/data/services/groupMemberService.ts';
import type { Group } from '#/data/services/groupService.ts';
import { fetchNudgeableFriendIds } from '#/social/presence/presenceService.ts';

/** The members of a group and what their rows need. Each part is null or empty while it loads. */
export function useGroupMembers(
  { id: groupId }: Group,
  periodId: string,
  onError: (text: string) => void,
) {
  const [members, setMembers] = useState<GroupMember[] | null>(null);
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
  }, [groupId, periodId, onError]);

  return { members, blockedIds, setBlockedIds, nudgeableIds };
}
