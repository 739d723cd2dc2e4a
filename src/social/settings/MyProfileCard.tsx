import { Camera, Check, CircleUserRound, Pencil, QrCode } from 'lucide-react';
import { useState } from 'react';
import { backendFailureText } from '#/data/clients/connectionFailure.ts';
import { useAppStore } from '#/data/store/store.ts';
import { Avatar } from '#/shell/kit/Avatar.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { FriendCodeBand } from '../friends/FriendCodeBand.tsx';
import { ShareLinkButton } from '../friends/ShareLinkButton.tsx';
import { NAME_MAX, saveName } from '../profile/ownName.tsx';
import { removeAvatar, uploadProfilePhoto } from '../profile/profilePhotoService.ts';
import { useMyIdentity } from '../profile/useMyIdentity.ts';
import { usePictureCrop } from '../profile/usePictureCrop.tsx';

export function MyProfileCard({ onOpenQr }: { onOpenQr: () => void }) {
  const { name, avatarUrl, friendCode } = useMyIdentity();
  const [running, setRunning] = useState<'photo' | 'name' | null>(null);
  const [error, setError] = useState<string | null>(null);
  const [isRenaming, setIsRenaming] = useState(false);

  async function run(what: 'photo' | 'name', work: () => Promise<void>) {
    setRunning(what);
    setError(null);
    await work().catch((cause) => setError(backendFailureText(cause)));
    setRunning(null);
  }

  const changePhoto = (jpeg?: Blob) => run('photo', () => savePhoto(jpeg));
  const rename = (text: string) =>
    run('name', () => saveName(text).then(() => setIsRenaming(false)));
  const crop = usePictureCrop(changePhoto, setError);

  return (
    <Card className="grid grid-cols-1 gap-3">
      <SectionHeader className="mb-0" icon={<CircleUserRound />} title="Mein Profil" />
      <div className="flex items-center gap-4">
        <PhotoButton {...{ name, avatarUrl }} isBusy={running === 'photo'} onClick={crop.pick} />
        {crop.elements}
        <div className="min-w-0 grow">
          {isRenaming ? (
            <NameForm name={name} isSaving={running === 'name'} onSave={rename} />
          ) : (
            <NameLine name={name} onEdit={() => setIsRenaming(true)} />
          )}
          {avatarUrl && (
            <Button
              variant="text"
              size="sm"
              className="-ml-2 px-2"
              disabled={running === 'photo'}
              onClick={() => changePhoto()}
            >
              Profilbild entfernen
            </Button>
          )}
        </div>
      </div>
      {error && <Notice>{error}</Notice>}
      <FriendCodeBand
        code={friendCode}
        qrButton={{ label: 'Persönlichen QR-Code anzeigen', onClick: onOpenQr }}
      />
      <div className="flex flex-wrap gap-2 *:grow">
        <Button variant="soft" icon={<QrCode />} onClick={onOpenQr}>
          QR & Einladen
        </Button>
        <ShareLinkButton code={friendCode} name={name}>
          Link teilen
        </ShareLinkButton>
      </div>
    </Card>
  );
}

interface PhotoButtonProps {
  name: string;
  avatarUrl?: string;
  isBusy: boolean;
  onClick: () => void;
}

function PhotoButton({ name, avatarUrl, isBusy, onClick }: PhotoButtonProps) {
  return (
    <button
      type="button"
      className="relative shrink-0 rounded-full"
      aria-label="Profilbild ändern"
      title="Profilbild ändern"
      disabled={isBusy}
      onClick={onClick}
    >
      <Avatar name={name} avatarUrl={avatarUrl} className="size-16 text-xl" />
      <span className="absolute -right-1 -bottom-1 grid size-7 place-items-center rounded-full bg-sheet text-accent-text shadow-raised">
        {isBusy ? <span className="spin size-4" /> : <Camera className="size-4" />}
      </span>
    </button>
  );
}

function NameLine({ name, onEdit }: { name: string; onEdit: () => void }) {
  return (
    <div className="flex items-center gap-1">
      <b className="title wrap-anywhere text-lg">{name}</b>
      <Button variant="text" size="sm" icon={<Pencil />} title="Namen ändern" onClick={onEdit} />
    </div>
  );
}

function NameForm(props: { name: string; isSaving: boolean; onSave: (name: string) => void }) {
  const [draft, setDraft] = useState(props.name);
  const save = () => draft.trim() && !props.isSaving && props.onSave(draft.trim());
  return (
    <div className="flex gap-2">
      <input
        className="input min-w-0"
        aria-label="Name"
        // biome-ignore lint/a11y/noAutofocus: the pupil has just asked for this field
        autoFocus
        maxLength={NAME_MAX}
        value={draft}
        onChange={(event) => setDraft(event.target.value)}
        onKeyDown={(event) => event.key === 'Enter' && save()}
      />
      <Button
        variant="soft"
        className="shrink-0"
        icon={<Check />}
        aria-label="Speichern"
        busy={props.isSaving}
        onClick={save}
      />
    </div>
  );
}

/** Undefined removes the photo. The settings hold a copy of its address, which is changed, too. */
async function savePhoto(jpeg: Blob | undefined): Promise<void> {
  const avatarUrl = jpeg && (await uploadProfilePhoto(jpeg));
  if (!jpeg) await removeAvatar();
  const { myProfile, setMyProfile, setSettings } = useAppStore.getState();
  if (myProfile) setMyProfile({ ...myProfile, avatarUrl });
  await setSettings({ avatarUrl });
}
