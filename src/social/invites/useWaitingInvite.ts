import { useEffect, useState } from 'react';
import { isBlockedByParentConsent } from '#/data/social/parentConsent.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useParentConsent } from '#/shell/consent/useParentConsent.ts';
import { type InviteLink, listenForInvites, readPendingInvite } from '#/shell/links/invites.ts';
import { useLacksAccount } from './InviteBody.tsx';

/**
 * The invite that the pupil is to answer now, and a function that puts it off until the next start
 * of the app, sign-in or consent of the parents. Without that consent, a friend's invite is shown
 * only when it arrives and after the sign-in: the dialog then says what is missing.
 */
export function useWaitingInvite(): [InviteLink | null, () => void] {
  const userId = useAppStore((state) => state.authUser?.id);
  const consent = useParentConsent(userId);
  const mayAddFriends = consent !== null && !isBlockedByParentConsent(consent);
  const hasSignedIn = useHasSignedIn();
  const explainsConsent = hasSignedIn && consent?.needsParentConsent === true;
  const [invite, setInvite] = useState<InviteLink | null>(null);

  useEffect(() => listenForInvites(setInvite), []);

  useEffect(() => {
    const pending = userId ? readPendingInvite() : null;
    const isShown = mayAddFriends || explainsConsent || pending?.type !== 'friend';
    if (pending && isShown) setInvite(pending);
  }, [userId, mayAddFriends, explainsConsent]);

  return [invite, () => setInvite(null)];
}

/** Whether the pupil has signed in since the start of the app. */
function useHasSignedIn(): boolean {
  const lacksAccount = useLacksAccount();
  const [hasLackedAccount, setHasLackedAccount] = useState(false);
  if (lacksAccount && !hasLackedAccount) setHasLackedAccount(true);
  return hasLackedAccount && !lacksAccount;
}
