import { UserPlus } from 'lucide-react';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { useMyIdentity } from '../profile/useMyIdentity.ts';
import { FriendCodeBand } from './FriendCodeBand.tsx';
import { MyIdentityRow } from './MyIdentityRow.tsx';

interface FriendCodeCardProps {
  onOpenQr: () => void;
  onAddFriend: () => void;
}

export function FriendCodeCard({ onOpenQr, onAddFriend }: FriendCodeCardProps) {
  const me = useMyIdentity();
  return (
    <Card className="grid grid-cols-1 gap-3">
      <MyIdentityRow {...me} />
      {me.friendCode && (
        <FriendCodeBand
          code={me.friendCode}
          qrButton={{ label: 'QR-Code vorzeigen', onClick: onOpenQr }}
        />
      )}
      <Button variant="soft" icon={<UserPlus />} onClick={onAddFriend}>
        Freunde hinzufügen
      </Button>
    </Card>
  );
}
