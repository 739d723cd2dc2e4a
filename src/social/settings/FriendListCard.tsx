import { Share2, Trash2, Users } from 'lucide-react';
import { useState } from 'react';
import { Link } from 'react-router';
import { useFeatureFlags } from '#/data/hooks/useFeatureFlags.ts';
import type { Friend } from '#/data/model/friendTypes.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { Avatar } from '#/shell/kit/Avatar.tsx';
import { Badge } from '#/shell/kit/Badge.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { WithoutFriends } from '../friends/WithoutFriends.tsx';
import { FriendScheduleImportPanel } from './FriendScheduleImportPanel.tsx';

export function FriendListCard() {
  const friends = useAppStore((state) => state.friends);
  const { scheduleShare } = useFeatureFlags();
  const isEmpty = friends.length === 0;
  return (
    <Card>
      <SectionHeader
        icon={<Users />}
        title="Meine Freunde"
        right={!isEmpty && <Badge variant="count">{friends.length}</Badge>}
      />
      {isEmpty && (
        <WithoutFriends>
          <p className="small">Noch keine Freunde. Gib oben den Code eines Freundes ein.</p>
        </WithoutFriends>
      )}
      <ul className="rows">
        {friends.map((friend) => (
          <FriendListRow key={friend.userId} friend={friend} canImport={scheduleShare} />
        ))}
      </ul>
    </Card>
  );
}

function FriendListRow({ friend, canImport }: { friend: Friend; canImport: boolean }) {
  const [hasOptionsOpen, setHasOptionsOpen] = useState(false);
  const [isAsking, setIsAsking] = useState(false);
  const removing = useAction(() => useAppStore.getState().removeFriend(friend.friendshipId));

  return (
    <li>
      <div className="row gap-1.5">
        <FriendLink friend={friend} />
        {canImport && !isAsking && (
          <Button
            variant={hasOptionsOpen ? 'soft' : 'plain'}
            size="sm"
            icon={<Share2 />}
            title="Teilen-Optionen"
            aria-expanded={hasOptionsOpen}
            onClick={() => setHasOptionsOpen(!hasOptionsOpen)}
          />
        )}
        {isAsking && (
          <Button variant="danger" size="sm" busy={removing.busy} onClick={removing.run}>
            Entfernen
          </Button>
        )}
        {/* The same button asks and cancels: it keeps the focus, and double taps remove nobody. */}
        <Button
          size="sm"
          icon={!isAsking && <Trash2 />}
          aria-label={isAsking ? undefined : 'Freund entfernen'}
          title={isAsking ? undefined : 'Freund entfernen'}
          onClick={() => setIsAsking(!isAsking)}
        >
          {isAsking ? 'Nein' : undefined}
        </Button>
      </div>
      {isAsking && removing.error && <Notice>{removing.error}</Notice>}
      {hasOptionsOpen && <FriendScheduleImportPanel friend={friend} />}
    </li>
  );
}

function FriendLink({ friend }: { friend: Friend }) {
  return (
    <Link
      to={`/freunde/${friend.userId}`}
      title={`Profil von ${friend.displayName}`}
      className="flex min-w-0 grow items-center gap-3 rounded-sm"
    >
      <Avatar name={friend.displayName} avatarUrl={friend.avatarUrl} />
      <span className="min-w-0">
        <b className="wrap-anywhere">{friend.displayName}</b>
        <small className="font-mono">{friend.friendCode}</small>
      </span>
    </Link>
  );
}
