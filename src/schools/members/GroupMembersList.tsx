import { useState } from 'react';
import { toggleInList } from '#/data/base/toggleInList.ts';
import { blockUser, unblockUser } from '#/data/services/groupMemberService.ts';
import type { Group } from '#/data/services/groupService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { LoadingLine } from '#/shell/kit/LoadingLine.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { useRowAction } from '../groups/useRowAction.ts';
import { MemberHomework } from './MemberHomework.tsx';
import { MemberName, type MemberPanel, MemberRow } from './MemberRow.tsx';
import { useGroupMembers } from './useGroupMembers.ts';
import './members.css';

interface GroupMembersListProps {
  group: Group;
  periodId: string;
  onReported: () => void;
}

export function GroupMembersList({ group, periodId, onReported }: GroupMembersListProps) {
  const myId = useAppStore((state) => state.authUser?.id);
  const { error, setError, ...action } = useRowAction();
  const { members, blockedIds, setBlockedIds, nudgeableIds } = useGroupMembers(
    group,
    periodId,
    setError,
  );
  // Each kind of panel is open for one member at a time.
  const [openFor, setOpenFor] = useState<Partial<Record<MemberPanel, string>>>({});

  async function toggleBlock(userId: string) {
    await (blockedIds.has(userId) ? unblockUser(userId) : blockUser(userId));
    setBlockedIds((ids) => new Set(toggleInList([...ids], userId)));
    // Blocked pupils are in neither the friends nor the received homework, so both are reloaded.
    void useAppStore.getState().loadFriends();
    void useAppStore.getState().refreshFriendTasks();
  }

  return (
    <div className="well group-members">
      {error && <Notice>{error}</Notice>}
      {!members && <LoadingLine>Lädt Mitglieder …</LoadingLine>}
      {members?.length === 0 && !error && <p className="small">Keine Mitglieder.</p>}
      <ul className="rows">
        {members?.map((member) => {
          const { userId } = member;
          if (userId === myId) {
            return (
              <li key={userId} className="group-member">
                <MemberName member={member}>Das bist du</MemberName>
              </li>
            );
          }
          return (
            <MemberRow
              key={userId}
              member={member}
              groupId={group.id}
              isBlocked={blockedIds.has(userId)}
              isNudgeable={nudgeableIds.has(userId)}
              action={action}
              isOpen={(panel) => openFor[panel] === userId}
              setOpen={(panel, isOpen) =>
                setOpenFor((open) => ({ ...open, [panel]: isOpen ? userId : undefined }))
              }
              onToggleBlock={() => toggleBlock(userId)}
              onReported={onReported}
            >
              <MemberHomework group={group} member={member} />
            </MemberRow>
          );
        })}
      </ul>
    </div>
  );
}
