import { useEffect, useState } from 'react';
import { useLocation } from 'react-router';
import { isBlockedByParentConsent } from '#/data/social/parentConsent.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useParentConsent } from '#/shell/consent/useParentConsent.ts';
import { type InviteLink, listenForInvites, readPendingInvite } from '#/shell/links/invites.ts';

/**
 * The invite that the pupil is to answer now, and what puts it aside. For a signed-in pupil it
 * comes back at the next change of the address until it has been answered; a friend's invite
 * waits for the parents' consent.
 */
export function useWaitingInvite(): [InviteLink | null, () => void] {
  const { pathname, search } = useLocation();
  const userId = useAppStore((state) => state.authUser?.id);
  const isBlocked = isBlockedByParentConsent(useParentConsent(userId));
  const [invite, setInvite] = useState<InviteLink | null>(null);

  useEffect(() => listenForInvites(setInvite), []);

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new address asks again
  useEffect(() => {
    const pending = userId ? readPendingInvite() : null;
    if (pending && !(isBlocked && pending.type === 'friend')) setInvite(pending);
  }, [userId, isBlocked, pathname, search]);

  return [invite, () => setInvite(null)];
}
