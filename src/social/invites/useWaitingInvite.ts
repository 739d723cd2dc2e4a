import { useEffect, useState } from 'react';
import { useLocation } from 'react-router';
import { useAppStore } from '#/data/store/store.ts';
import { type InviteLink, listenForInvites, readPendingInvite } from '#/shell/links/invites.ts';

/**
 * The invite that the pupil is to answer now, and what puts it aside. For a signed-in pupil it
 * comes back at the next change of the address until it has been answered.
 */
export function useWaitingInvite(): [InviteLink | null, () => void] {
  const { pathname, search } = useLocation();
  const isSignedIn = useAppStore((state) => state.authUser !== null);
  const [invite, setInvite] = useState<InviteLink | null>(null);

  useEffect(() => listenForInvites(setInvite), []);

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new address asks again
  useEffect(() => {
    const pending = isSignedIn ? readPendingInvite() : null;
    if (pending) setInvite(pending);
  }, [isSignedIn, pathname, search]);

  return [invite, () => setInvite(null)];
}
