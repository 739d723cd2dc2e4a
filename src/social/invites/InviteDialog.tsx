import { ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import type { InviteLink } from '#/shell/links/invites.ts';
import { ClassInviteDialog } from './ClassInviteDialog.tsx';
import { FriendInviteDialog } from './FriendInviteDialog.tsx';

interface InviteDialogProps {
  invite: InviteLink | null;
  open: boolean;
  /** Only closes the dialog. The friend or class dialog inside removes the stored invite itself. */
  onClose: () => void;
}

export function InviteDialog({ invite, open, onClose }: InviteDialogProps) {
  return (
    <ModalDialog open={open} onClose={onClose} dialogLabel="Einladung" maxWidth="28rem">
      {invite?.type === 'friend' && (
        <FriendInviteDialog key={invite.code} invite={invite} onClose={onClose} />
      )}
      {invite?.type === 'class' && (
        <ClassInviteDialog key={invite.createdAt} invite={invite} onClose={onClose} />
      )}
    </ModalDialog>
  );
}
