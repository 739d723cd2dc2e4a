import { GraduationCap, Keyboard, QrCode, ScanLine, UserPlus } from 'lucide-react';
import { type ReactNode, Suspense, useState } from 'react';
import { useAppStore } from '#/data/store/store.ts';
import { useFormKey } from '#/shell/hooks/useFormKey.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { LoadingLine } from '#/shell/kit/LoadingLine.tsx';
import { lazyPart } from '#/shell/kit/lazyPart.tsx';
import { type DialogProps, ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { type TabOption, TabSwitch } from '#/shell/kit/TabSwitch.tsx';
import { haptics } from '#/shell/touch/haptics.ts';
import { buildFriendInviteLink } from '../invites/inviteLinks.ts';
import { useMyClass } from '../invites/useMyClass.ts';
import { useMyIdentity } from '../profile/useMyIdentity.ts';
import { StyledQrCode } from '../qr/StyledQrCode.tsx';
import type { QrScanResult } from '../qr/scanResult.ts';
import { ClassQrTab } from './ClassQrTab.tsx';
import { FriendCodeBand } from './FriendCodeBand.tsx';
import { FriendCodeInput } from './FriendCodeInput.tsx';
import { MyIdentityRow } from './MyIdentityRow.tsx';
import { ShareLinkButton } from './ShareLinkButton.tsx';
import {
  type FormMessage,
  type FriendRequestForm,
  useFriendRequestForm,
} from './useFriendRequestForm.ts';

export type AddFriendTab = 'friend' | 'scan' | 'class' | 'manual';

interface AddFriendSheetProps extends DialogProps {
  initialTab?: AddFriendTab;
}

const QrScanner = lazyPart(async () => (await import('../qr/QrScanner.tsx')).QrScanner);

const TABS: TabOption<AddFriendTab>[] = [
  {
    value: 'friend',
    label: tabLabel(<QrCode />, 'Mein QR'),
    shortLabel: tabLabel(<QrCode />, 'QR'),
  },
  { value: 'scan', label: tabLabel(<ScanLine />, 'Scannen') },
  { value: 'class', label: tabLabel(<GraduationCap />, 'Klasse') },
  { value: 'manual', label: tabLabel(<Keyboard />, 'Code') },
];

const SCAN_MESSAGES: Record<Exclude<QrScanResult['type'], 'invite'>, FormMessage> = {
  friendCode: { kind: 'info', text: 'Code erkannt. Prüf ihn kurz und schick die Anfrage ab.' },
  url: { kind: 'error', text: 'Das ist der QR-Code einer Webseite, keine pultino-Einladung.' },
  raw: {
    kind: 'error',
    text: 'Dieser QR-Code gehört nicht zu pultino. Ein Freundecode hat genau 6 Zeichen.',
  },
};

/** Adds friends and classmates by QR code, link or typed code. */
export function AddFriendSheet({ open, onClose, initialTab = 'friend' }: AddFriendSheetProps) {
  const formKey = useFormKey(open, initialTab);
  return (
    <ModalDialog
      open={open}
      onClose={onClose}
      title="Freunde hinzufügen"
      maxWidth="28rem"
      hasChanges={false}
    >
      <Tabs key={formKey} initialTab={initialTab} onClose={onClose} />
    </ModalDialog>
  );
}

function Tabs({ initialTab, onClose }: { initialTab: AddFriendTab; onClose: () => void }) {
  const [tab, setTab] = useState(initialTab);
  const myClass = useMyClass();
  const request = useFriendRequestForm({
    sent: 'Freundschaftsanfrage erfolgreich verschickt!',
    tooShort: 'Der Code muss 6 Zeichen lang sein.',
  });

  function openTab(next: AddFriendTab) {
    haptics.selection();
    setTab(next);
  }

  function takeScan({ type, value }: QrScanResult) {
    // The scanner has stored the invite, and `InviteDialog` shows it.
    if (type === 'invite') return onClose();
    request.fill(type === 'friendCode' ? value : '', SCAN_MESSAGES[type]);
    setTab('manual');
  }

  return (
    <>
      <TabSwitch layoutId="add-friend" options={TABS} value={tab} onChange={openTab} />
      <div key={tab} role="tabpanel" className="arrives grid grid-cols-1 gap-4">
        {tab === 'friend' && <MyQrTab onScan={() => openTab('scan')} />}
        {tab === 'scan' && <ScanTab onScanResult={takeScan} />}
        {tab === 'class' && <ClassQrTab myClass={myClass} onLeave={onClose} />}
        {tab === 'manual' && <CodeTab request={request} onScan={() => openTab('scan')} />}
      </div>
    </>
  );
}

function MyQrTab({ onScan }: { onScan: () => void }) {
  const me = useMyIdentity();
  const hasFailed = useAppStore((state) => state.friendsFailed);
  return (
    <>
      <MyIdentityRow {...me} />
      {me.friendCode ? (
        <StyledQrCode
          className="mx-auto shadow-card"
          value={buildFriendInviteLink(me.friendCode, me.name)}
          size={190}
          avatarName={me.name}
          avatarUrl={me.avatarUrl}
        />
      ) : (
        <div className="well mx-auto grid size-[230px] place-items-center">
          {hasFailed ? (
            <p className="small text-center">Dein Code konnte nicht geladen werden.</p>
          ) : (
            <LoadingLine>Lade Code …</LoadingLine>
          )}
        </div>
      )}
      <FriendCodeBand code={me.friendCode} copiedLabel="Kopiert!" />
      <div className="grid grid-cols-(--two-columns) gap-2">
        <ShareLinkButton variant="primary" code={me.friendCode} name={me.name}>
          Link teilen
        </ShareLinkButton>
        <Button icon={<ScanLine />} onClick={onScan}>
          QR scannen
        </Button>
      </div>
    </>
  );
}

function ScanTab({ onScanResult }: { onScanResult: (result: QrScanResult) => void }) {
  return (
    <>
      <TabHeading
        title="Freunde- oder Klassen-QR scannen"
        hint="Halte die Kamera auf den QR-Code deines Mitschülers."
      />
      <Suspense fallback={<LoadingLine />}>
        <QrScanner onScanResult={onScanResult} />
      </Suspense>
    </>
  );
}

function CodeTab({ request, onScan }: { request: FriendRequestForm; onScan: () => void }) {
  return (
    <>
      <TabHeading
        title="Freundecode eingeben"
        hint="Gib den 6-stelligen Code deines Freundes ein, um ihm eine Anfrage zu senden."
      />
      <FriendCodeInput
        request={request}
        className="min-h-14 text-center text-xl"
        placeholder="z. B. A3BK9F"
        autoFocus
      />
      {request.message && <Notice kind={request.message.kind}>{request.message.text}</Notice>}
      <div className="flex gap-2">
        <Button
          variant="primary"
          className="grow"
          icon={<UserPlus />}
          busy={request.isSending}
          disabled={!request.isComplete}
          onClick={request.send}
        >
          {request.isSending ? 'Anfrage wird gesendet …' : 'Freundschaftsanfrage senden'}
        </Button>
        <Button icon={<ScanLine />} title="QR-Code scannen" onClick={onScan} />
      </div>
    </>
  );
}

function TabHeading({ title, hint }: { title: string; hint: string }) {
  return (
    <div className="text-center">
      <h3 className="text-lg">{title}</h3>
      <p className="small">{hint}</p>
    </div>
  );
}

function tabLabel(icon: ReactNode, text: string) {
  return (
    <span className="flex items-center justify-center gap-1.5 [&>svg]:size-4 max-[380px]:[&>svg]:hidden">
      {icon}
      {text}
    </span>
  );
}
