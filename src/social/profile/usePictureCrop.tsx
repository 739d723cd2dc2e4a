import { useRef, useState } from 'react';
import { readDataUrl } from '#/data/base/dataUrl.ts';
import { FileInput } from '#/shell/kit/FileInput.tsx';
import { AvatarCropDialog } from './AvatarCropDialog.tsx';

interface ChosenPicture {
  /** A new id for each choice, even when the same file is chosen again. */
  id: number;
  dataUrl: string;
}

/** Lets the pupil choose and crop a picture, and passes it on as a JPEG. Render `elements` once. */
export function usePictureCrop(
  onCropped: (jpeg: Blob) => void,
  setError: (error: string | null) => void,
) {
  const files = useRef<HTMLInputElement>(null);
  const [picture, setPicture] = useState<ChosenPicture | null>(null);
  const [isCropping, setIsCropping] = useState(false);

  async function choose([file]: File[]) {
    setError(null);
    try {
      const dataUrl = await readDataUrl(file);
      setPicture((last) => ({ id: (last?.id ?? 0) + 1, dataUrl }));
      setIsCropping(true);
    } catch {
      setError('Bild konnte nicht gelesen werden.');
    }
  }

  function confirm(jpeg: Blob) {
    setIsCropping(false);
    onCropped(jpeg);
  }

  const elements = (
    <>
      <FileInput ref={files} accept="image/*" onPick={choose} />
      {picture && (
        <AvatarCropDialog
          key={picture.id}
          open={isCropping}
          imageSrc={picture.dataUrl}
          onCancel={() => setIsCropping(false)}
          onConfirm={confirm}
        />
      )}
    </>
  );
  return { pick: () => files.current?.click(), elements };
}
