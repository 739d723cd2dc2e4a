import type { ReactNode } from 'react';
import { useAppStore } from '#/data/store/store.ts';
import { useIsOnline } from '#/shell/hooks/useIsOnline.ts';
import { LoadingLine } from '#/shell/kit/LoadingLine.tsx';

interface WithoutFriendsProps {
  loadingText?: string;
  children: ReactNode;
}

/** In place of missing friends: a note that they load or could not be loaded, else `children`. */
export function WithoutFriends({ loadingText = 'Lädt …', children }: WithoutFriendsProps) {
  // Friends and profile are loaded together, when the live channel has connected. Without a
  // profile, the friends are still unknown.
  const isAwaiting = useAppStore(
    ({ loginKnown, authUser, myProfile, friendsLoading, liveSync }) =>
      !loginKnown ||
      (authUser !== null && !myProfile && (friendsLoading || liveSync === 'connecting')),
  );
  const hasFailed = useAppStore((state) => state.friendsFailed);
  const isOnline = useIsOnline();
  if (isAwaiting && isOnline) return <LoadingLine>{loadingText}</LoadingLine>;
  if (isAwaiting || hasFailed)
    return <p className="small">Deine Freunde konnten nicht geladen werden.</p>;
  return children;
}
