import type { ReactNode } from 'react';
import { useAppStore } from '#/data/store/store.ts';
import { LoadingLine } from '#/shell/kit/LoadingLine.tsx';

interface WithoutFriendsProps {
  loadingText?: string;
  children: ReactNode;
}

/** Shown where friends are missing: that they load, that loading has failed, else `children`. */
export function WithoutFriends({ loadingText = 'Lädt …', children }: WithoutFriendsProps) {
  // After the app has started, the friends are unknown until the first sync has ended.
  const isAwaiting = useAppStore(
    ({ loginKnown, authUser, myProfile, friendsLoading, liveSync }) =>
      !loginKnown ||
      (authUser !== null && !myProfile && (friendsLoading || liveSync === 'connecting')),
  );
  const hasFailed = useAppStore((state) => state.friendsFailed);
  if (isAwaiting) return <LoadingLine>{loadingText}</LoadingLine>;
  if (hasFailed) return <p className="small">Deine Freunde konnten nicht geladen werden.</p>;
  return children;
}
