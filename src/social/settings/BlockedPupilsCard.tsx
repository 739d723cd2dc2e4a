import { Ban } from 'lucide-react';
import { useEffect, useState } from 'react';
import {
  fetchBlockedPupils,
  type GroupMember,
  unblockUser,
} from '#/data/services/groupMemberService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { Avatar } from '#/shell/kit/Avatar.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';

/** Lists those whom the pupil has blocked; shows nothing if there are none. */
export function BlockedPupilsCard() {
  const [blocked, setBlocked] = useState<GroupMember[]>([]);
  useEffect(() => {
    fetchBlockedPupils().then(setBlocked, (error) =>
      console.warn('fetchBlockedPupils error:', error),
    );
  }, []);

  if (blocked.length === 0) return null;
  return (
    <Card>
      <SectionHeader icon={<Ban />} title="Blockierte" />
      <ul className="rows">
        {blocked.map((pupil) => (
          <BlockedRow
            key={pupil.userId}
            pupil={pupil}
            onUnblocked={() => setBlocked((all) => all.filter((other) => other !== pupil))}
          />
        ))}
      </ul>
    </Card>
  );
}

function BlockedRow({ pupil, onUnblocked }: { pupil: GroupMember; onUnblocked: () => void }) {
  const { userId, displayName } = pupil;
  const unblocking = useAction(async () => {
    await unblockUser(userId);
    onUnblocked();
    void useAppStore.getState().loadFriends();
    void useAppStore.getState().refreshFriendTasks();
  });
  return (
    <li>
      <div className="row">
        <Avatar name={displayName} />
        <b className="wrap-anywhere grow">{displayName}</b>
        <Button size="sm" busy={unblocking.busy} onClick={unblocking.run}>
          Entblocken
        </Button>
      </div>
      {unblocking.error && <Notice>{unblocking.error}</Notice>}
    </li>
  );
}
