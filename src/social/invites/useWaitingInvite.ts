import { useEffect, useState } from 'react';
import { isBlockedByParentConsent } from '#/data/social/parentConsent.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useParentConsent } from '#/shell/consent/useParentConsent.ts';
import { type InviteLink, listenForInvites, readPendingInvite } from '#/shell/links/invites.ts';

/**
 * The invite that the pupil is to answer now, and a function that puts it off until the next start
 * of the app, sign-in or consent of the parents. Without that consent, a friend's invite is shown
 * only when it arrives: the dialog then says what is missing.
 */
export function useWaitingInvite(): [InviteLink | null, () => void] {
  const userId = useAppStore((state) => state.authUser?.id);
  const consent = useParentConsent(userId);
  const mayAddFriends = consent !== null && !isBlockedByParentConsent(consent);
  const [invite, setInvite] = useState<InviteLink | null>(null);

  useEffect(() => listenForInvites(setInvite), []);

  useEffect(() => {
    const pending = userId ? readPendingInvite() : null;
    if (pending && (mayAddFriends || pending.type !== 'friend')) setInvite(pending);
  }, [userId, mayAddFriends]);

  return [invite, () => setInvite(null)];
}
