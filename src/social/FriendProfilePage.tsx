import { Pencil, UserX } from 'lucide-react';
import { Link, useNavigate, useParams } from 'react-router';
import { dayStartMs, formatDate } from '#/data/base/dates.ts';
import { useFeatureFlags } from '#/data/hooks/useFeatureFlags.ts';
import type { Friend } from '#/data/model/friendTypes.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useNow } from '#/shell/hooks/useNow.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { EmptyState } from '#/shell/kit/EmptyState.tsx';
import { PageLayout } from '#/shell/kit/PageLayout.tsx';
import { NUDGE_LOOKS } from './bar/FriendNudgeButton.tsx';
import { useNudges } from './bar/useNudges.ts';
import { WithoutFriends } from './friends/WithoutFriends.tsx';
import { useIsNudgeable } from './presence/useFriendDetails.ts';
import { useMyIdentity } from './profile/useMyIdentity.ts';
import { ProfileView } from './profilePage/ProfileView.tsx';
import { useFriendSources, useOwnSources } from './profilePage/useProfileSources.ts';

const NOT_NUDGEABLE = 'Hat Benachrichtigungen nicht aktiviert';

/** Shows the profile of a friend at /freunde/:id, and the pupil's own profile at /profil. */
export function FriendProfilePage() {
  const { id } = useParams();
  const myId = useAppStore((state) => state.authUser?.id);
  const friend = useAppStore((state) => state.friends.find(({ userId }) => userId === id));

  function profile() {
    if (!id || id === myId) return <OwnProfile userId={myId} />;
    return friend ? <FriendProfile key={id} friend={friend} /> : <NoFriend />;
  }
  return <div className="h-full overflow-y-auto">{profile()}</div>;
}

function OwnProfile({ userId }: { userId?: string }) {
  const { name, avatarUrl, school } = useMyIdentity();
  const navigate = useNavigate();
  const now = useNow();
  return (
    <ProfileView
      {...useOwnSources(now, dayStartMs(now))}
      {...{ userId, name, avatarUrl, now }}
      isMe
      subtitle={school ? `Dein Profil · ${school}` : 'Dein Profil'}
      action={
        <Button icon={<Pencil />} onClick={() => navigate('/einstellungen?section=profile')}>
          Profil bearbeiten
        </Button>
      }
    />
  );
}

function FriendProfile({ friend }: { friend: Friend }) {
  const { userId, displayName: name, avatarUrl } = friend;
  const { nudge } = useFeatureFlags();
  const isNudgeable = useIsNudgeable(userId);
  const now = useNow();
  return (
    <ProfileView
      {...useFriendSources(userId, dayStartMs(now))}
      {...{ userId, name, avatarUrl, now }}
      isMe={false}
      subtitle={`Freunde seit ${formatDate(friend.friendsSince, { day: 'numeric', month: 'long' })}`}
      action={nudge && <NudgeButton userId={userId} />}
      actionHint={nudge && isNudgeable === false && NOT_NUDGEABLE}
    />
  );
}

function NudgeButton({ userId }: { userId: string }) {
  const isNudgeable = useIsNudgeable(userId);
  const { stateOf, nudge } = useNudges();
  const state = stateOf(userId);
  const { icon, title, tone } = NUDGE_LOOKS[state];
  return (
    <Button
      variant={isNudgeable ? 'primary' : 'plain'}
      className={tone && 'tone bg-tone text-white shadow-none'}
      style={{ '--tone': tone }}
      icon={icon}
      title={isNudgeable === false ? NOT_NUDGEABLE : title}
      disabled={!isNudgeable}
      busy={state === 'sending'}
      onClick={() => nudge(userId)}
    >
      Anstupsen
    </Button>
  );
}

function NoFriend() {
  return (
    <PageLayout hideHeader title="Profil">
      <Card>
        <WithoutFriends loadingText="Einen Moment …">
          <EmptyState
            icon={<UserX />}
            title="Nicht (mehr) befreundet"
            description="Diese Person ist nicht in deiner Freundesliste – oder ihr seid nicht mehr befreundet."
            action={
              <Link className="btn primary" to="/socials">
                Zu den Freunden
              </Link>
            }
          />
        </WithoutFriends>
      </Card>
    </PageLayout>
  );
}
