import { Camera, UserPlus } from 'lucide-react';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { FriendCodeInput } from '../friends/FriendCodeInput.tsx';
import { useFriendRequestForm } from '../friends/useFriendRequestForm.ts';

export function AddFriendByCodeCard({ onScan }: { onScan: () => void }) {
  const request = useFriendRequestForm({
    sent: 'Anfrage gesendet! Ihr seid Freunde, sobald sie angenommen wird.',
    tooShort: 'Code muss 6 Zeichen lang sein.',
  });
  return (
    <Card className="grid grid-cols-1 gap-3">
      <SectionHeader className="mb-0" icon={<UserPlus />} title="Freund hinzufügen" />
      <div className="flex flex-wrap items-center justify-end gap-2">
        <div className="relative flex grow basis-36 items-center">
          <FriendCodeInput request={request} className="pr-11" placeholder="z. B. A3BK9F" />
          <Button
            variant="text"
            className="absolute right-0.5"
            icon={<Camera />}
            title="QR-Code mit Kamera scannen"
            onClick={onScan}
          />
        </div>
        <Button
          variant="primary"
          busy={request.isSending}
          disabled={!request.isComplete}
          onClick={request.send}
        >
          Anfragen
        </Button>
      </div>
      {request.message && <Notice kind={request.message.kind}>{request.message.text}</Notice>}
    </Card>
  );
}
