import { Image } from 'lucide-react';
import { useState } from 'react';
import { readDataUrl } from '#/data/base/dataUrl.ts';
import { backendFailureText } from '#/data/clients/connectionFailure.ts';
import { useAppStore } from '#/data/store/store.ts';
import { Avatar } from '#/shell/kit/Avatar.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { noteUnsentPicture, removeAvatar, uploadProfilePhoto } from './profilePhotoService.ts';
import { usePictureCrop } from './usePictureCrop.tsx';

interface ProfilePhotoPickerProps {
  /** A data URL, or the address of the uploaded picture. */
  value?: string;
  /** Gets the picture at once, and its address when it is uploaded; undefined removes it. */
  onChange: (value: string | undefined) => void;
  /** The pupil's name, whose initials are shown when there is no picture. */
  name: string;
  /** Size class of the picture. */
  size?: string;
}

export function ProfilePhotoPicker(props: ProfilePhotoPickerProps) {
  const { value, onChange, name, size = 'size-16 text-xl' } = props;
  const userId = useAppStore((state) => state.authUser?.id);
  const isPublic = useAppStore((state) => Boolean(state.myProfile?.avatarUrl));
  const loadFriends = useAppStore((state) => state.loadFriends);
  const [isBusy, setIsBusy] = useState(false);
  const [error, setError] = useState<string | null>(null);
  const [unsentText, setUnsentText] = useState<string | null>(null);
  // An uploaded picture is an address.
  const shownError = error ?? (value?.startsWith('data:') ? unsentText : null);
  const crop = usePictureCrop(take, setError);

  async function take(jpeg: Blob) {
    setIsBusy(true);
    try {
      onChange(await readDataUrl(jpeg));
      if (userId) await upload(jpeg, userId);
    } catch {
      setError('Bild konnte nicht verarbeitet werden.');
    }
    setIsBusy(false);
  }

  /** A picture that cannot be uploaded is kept, and uploaded later: see `useUnsentPicture`. */
  async function upload(jpeg: Blob, userId: string) {
    try {
      onChange(await uploadProfilePhoto(jpeg));
      void loadFriends();
    } catch (cause) {
      noteUnsentPicture(userId);
      const reason = backendFailureText(cause as Error);
      setUnsentText(`Deine Freunde sehen dieses Bild noch nicht. ${reason}`);
    }
  }

  async function remove() {
    setIsBusy(true);
    setError(null);
    onChange(undefined);
    try {
      if (userId) await removeAvatar().then(loadFriends);
    } catch (cause) {
      setError(`Deine Freunde sehen dein Bild noch. ${backendFailureText(cause as Error)}`);
    }
    setIsBusy(false);
  }

  return (
    <div className="flex flex-wrap items-center gap-[14px]">
      <span className="relative grid place-items-center">
        <Avatar name={name || '?'} avatarUrl={value} className={size} />
        {isBusy && <span className="spin absolute" />}
      </span>
      {crop.elements}
      <Button icon={<Image aria-hidden="true" />} disabled={isBusy} onClick={crop.pick}>
        {value ? 'Ändern' : 'Bild wählen'}
      </Button>
      {(value || isPublic) && (
        <Button variant="text" disabled={isBusy} onClick={remove}>
          Entfernen
        </Button>
      )}
      {shownError && (
        // Without a width of its own: a long text would squeeze the label of the settings row.
        <p className="hint bad w-0 min-w-full" role="alert">
          {shownError}
        </p>
      )}
    </div>
  );
}
