import { useRef, useState } from 'react';
import { removeWallpaperPhoto, storeWallpaperPhoto } from '#/shell/appearance/wallpaperPhoto.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { FileInput } from '#/shell/kit/FileInput.tsx';
import { SettingsRow } from '#/shell/kit/SettingsRow.tsx';

export function WallpaperPhotoRow({ hasPhoto }: { hasPhoto: boolean }) {
  const picker = useRef<HTMLInputElement>(null);
  const [hasFailed, setHasFailed] = useState(false);

  async function store([file]: File[]) {
    setHasFailed(false);
    try {
      await storeWallpaperPhoto(file);
    } catch (error) {
      console.warn('storeWallpaperPhoto error:', error);
      setHasFailed(true);
    }
  }

  return (
    <SettingsRow
      label="Foto"
      hint={
        hasFailed ? (
          <span role="alert">
            Das Foto ließ sich nicht speichern. Versuch ein anderes oder ein kleineres Bild.
          </span>
        ) : (
          'Bleibt nur auf diesem Gerät und wird nicht hochgeladen.'
        )
      }
    >
      <FileInput ref={picker} accept="image/*" onPick={store} />
      <div className="flex gap-2">
        <Button variant="soft" size="sm" onClick={() => picker.current?.click()}>
          {hasPhoto ? 'Anderes Foto' : 'Foto wählen'}
        </Button>
        {hasPhoto && (
          <Button size="sm" onClick={removeWallpaperPhoto}>
            Entfernen
          </Button>
        )}
      </div>
    </SettingsRow>
  );
}
