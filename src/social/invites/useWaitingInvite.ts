import { useEffect, useState } from 'react';
import { isBlockedByParentConsent } from '#/data/social/parentConsent.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useParentConsent } from '#/shell/consent/useParentConsent.ts';
import { type InviteLink, listenForInvites, readPendingInvite } from '#/shell/links/invites.ts';

/**
 * The invite that the pupil is to answer now, and a function that puts it off until the next start
 * of the app, sign-in or consent of the parents. A friend's invite is shown without the consent only
 * when it arrives, and the dialog then says what is missing.
 */
export function useWaitingInvite(): [InviteLink | null, () => void] {
  const userId = useAppStore((state) => state.authUser?.id);
  const isBlocked = isBlockedByParentConsent(useParentConsent(userId));
  const [invite, setInvite] = useState<InviteLink | null>(null);

  useEffect(() => listenForInvites(setInvite), []);

  useEffect(() => {
    const pending = userId ? readPendingInvite() : null;
    if (pending && !(isBlocked && pending.type === 'friend')) setInvite(pending);
  }, [userId, isBlocked]);

  return [invite, () => setInvite(null)];
}
