import { ChevronRight, ScanLine } from 'lucide-react';
import { Link } from 'react-router';
import { Button } from '#/shell/kit/Button.tsx';
import { type DialogProps, ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import type { AddFriendTab } from '../../friends/AddFriendSheet.tsx';
import { FriendCodeBand } from '../../friends/FriendCodeBand.tsx';
import { MyIdentityRow } from '../../friends/MyIdentityRow.tsx';
import { useMyIdentity } from '../../profile/useMyIdentity.ts';

interface MyProfileDialogProps extends DialogProps {
  onAddFriend: (tab: AddFriendTab) => void;
}

export function MyProfileDialog({ open, onClose, onAddFriend }: MyProfileDialogProps) {
  const me = useMyIdentity();

  function addFriend(tab: AddFriendTab) {
    onClose();
    onAddFriend(tab);
  }

  return (
    <ModalDialog open={open} onClose={onClose} title="Mein Profil" maxWidth="24rem">
      <div className="grid grid-cols-1 gap-3">
        <MyIdentityRow {...me} />
        <Link className="btn" to="/profil" onClick={onClose}>
          Vollständiges Profil
          <ChevronRight />
        </Link>
        {me.friendCode && (
          <FriendCodeBand
            code={me.friendCode}
            qrButton={{ label: 'QR-Code vorzeigen', onClick: () => addFriend('friend') }}
          />
        )}
        <Button variant="primary" icon={<ScanLine />} onClick={() => addFriend('manual')}>
          QR scannen & Freunde suchen
        </Button>
      </div>
    </ModalDialog>
  );
}
