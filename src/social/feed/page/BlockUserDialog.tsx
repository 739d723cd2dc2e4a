import { Ban } from 'lucide-react';
import { deleteFriendship } from '#/data/services/friendshipService.ts';
import { blockUser } from '#/data/services/groupMemberService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';

interface BlockUserDialogProps {
  /** Null closes the dialog. */
  userId: string | null;
  onClose: () => void;
  onBlocked: () => void;
}

export function BlockUserDialog({ userId, onClose, onBlocked }: BlockUserDialogProps) {
  const friend = useAppStore((state) => state.friends.find((other) => other.userId === userId));
  const loadFriends = useAppStore((state) => state.loadFriends);
  const blocking = useAction(async () => {
    if (!userId) return;
    // If this fails, the friendship remains, but blocking still hides both pupils from each other.
    if (friend) await deleteFriendship(friend.friendshipId).catch(() => {});
    await blockUser(userId);
    await loadFriends();
    onClose();
    onBlocked();
  });

  return (
    <ModalDialog
      open={userId !== null}
      onClose={onClose}
      title="Nutzer blockieren"
      maxWidth="28rem"
      footer={
        <>
          <Button onClick={onClose}>Abbrechen</Button>
          <Button
            variant="danger"
            icon={<Ban />}
            busy={blocking.busy}
            onClick={() => blocking.run()}
          >
            Blockieren
          </Button>
        </>
      }
    >
      <Notice kind="warning">
        Möchtest du diesen Nutzer wirklich blockieren? Er wird von deiner Freundesliste entfernt und
        ihr könnt eure Beiträge nicht mehr sehen. Aufheben kannst du das unter Einstellungen →
        Freunde.
      </Notice>
      {blocking.error && <Notice>Fehler beim Blockieren: {blocking.error}</Notice>}
    </ModalDialog>
  );
}
