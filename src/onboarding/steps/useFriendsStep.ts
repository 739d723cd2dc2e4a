import { useEffect, useRef, useState } from 'react';
import { backendFailureText } from '#/data/clients/connectionFailure.ts';
import { useAppStore } from '#/data/store/store.ts';
import { introducePupil } from '#/shell/consent/useIntroduction.ts';
import { clearPendingInvite, readPendingInvite } from '#/shell/links/invites.ts';
import type { FormMessage } from '#/social/friends/useFriendRequestForm.ts';
import { askForName } from '#/social/profile/ownName.tsx';
import type { QrScanResult } from '#/social/qr/scanResult.ts';

export type FriendsStepState = ReturnType<typeof useFriendsStep>;

/** Sends friend requests immediately, not only when the setup is finished. */
export function useFriendsStep(name: string, setName: (name: string) => void, birthDate: string) {
  const [invite] = useState(pendingFriendInvite);
  const [code, setCode] = useState(invite?.code ?? '');
  const [sentCodes, setSentCodes] = useState<string[]>([]);
  const [isSending, setIsSending] = useState(false);
  const [message, setMessage] = useState<FormMessage | null>(null);

  const introduction = useRef<Promise<void>>(null);
  useEffect(() => {
    introduction.current = introducePupil({ name, birthDate }).then(
      useAppStore.getState().loadFriends,
    );
  }, [name, birthDate]);

  async function send(friendCode: string) {
    setIsSending(true);
    setMessage(null);
    try {
      await introduction.current;
      setName(await askForName(name));
      await useAppStore.getState().sendFriendRequest(friendCode);
      if (pendingFriendInvite()?.code === friendCode) clearPendingInvite();
      setSentCodes((codes) => [...new Set([...codes, friendCode])]);
      setCode((typed) => (typed === friendCode ? '' : typed));
    } catch (error) {
      setMessage({ kind: 'error', text: backendFailureText(error) });
    }
    setIsSending(false);
  }

  function takeScan(result: QrScanResult) {
    // The scanner has stored the invite. `InviteDialog` would ask about it again after the setup.
    if (result.type === 'invite') clearPendingInvite();
    const friend = scannedFriend(result);
    if (!friend) return setMessage({ kind: 'error', text: wrongScanText(result) });
    const from = friend.inviterName ? ` von ${friend.inviterName}` : '';
    setCode(friend.code);
    setMessage({ kind: 'success', text: `Code${from} erkannt. Schick die Anfrage ab.` });
  }

  const openInvite = invite && !sentCodes.includes(invite.code) ? invite : null;
  return { openInvite, code, setCode, sentCodes, isSending, message, setMessage, send, takeScan };
}

function pendingFriendInvite() {
  const invite = readPendingInvite();
  return invite?.type === 'friend' ? invite : null;
}

function scannedFriend(result: QrScanResult): { code: string; inviterName?: string } | null {
  if (result.type === 'friendCode') return { code: result.value };
  return result.type === 'invite' && result.invite.type === 'friend' ? result.invite : null;
}

function wrongScanText({ type }: QrScanResult): string {
  return type === 'raw'
    ? 'Dieser QR-Code gehört nicht zu pultino. Ein Freundecode hat genau 6 Zeichen.'
    : 'Das ist kein Freundecode von pultino.';
}
