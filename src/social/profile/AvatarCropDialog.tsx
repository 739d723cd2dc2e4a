import { ZoomIn, ZoomOut } from 'lucide-react';
import { useRef, useState } from 'react';
import { useAction } from '#/shell/hooks/useAction.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import {
  AVATAR_CROP_VIEWPORT,
  AVATAR_MAX_ZOOM,
  croppedSquare,
  cropScale,
  FIRST_CROP,
  type PictureSize,
  zoomCrop,
} from './avatarCrop.ts';
import { cropPicture } from './avatarPicture.ts';
import { useCropGestures } from './useCropGestures.ts';

interface AvatarCropDialogProps {
  open: boolean;
  /** A data URL. */
  imageSrc: string;
  onCancel: () => void;
  /** Gets the cropped picture as a JPEG. */
  onConfirm: (jpeg: Blob) => void;
}

/** Lets the pupil choose the part of a picture that becomes the round photo. */
export function AvatarCropDialog({ open, imageSrc, onCancel, onConfirm }: AvatarCropDialogProps) {
  const area = useRef<HTMLDivElement>(null);
  const image = useRef<HTMLImageElement>(null);
  const [size, setSize] = useState<PictureSize | null>(null);
  const [isUnreadable, setIsUnreadable] = useState(false);
  const [crop, setCrop] = useState(FIRST_CROP);
  const gestures = useCropGestures(area, size, crop, setCrop);

  const { run, busy, error } = useAction(async () => {
    if (!image.current || !size) return;
    onConfirm(await cropPicture(image.current, croppedSquare(crop, size)));
  });

  return (
    <ModalDialog
      open={open}
      onClose={onCancel}
      eyebrow="Profilbild"
      title="Bild zuschneiden"
      maxWidth="26rem"
      footer={
        <>
          <Button disabled={busy} onClick={onCancel}>
            Abbrechen
          </Button>
          <Button variant="primary" disabled={!size} busy={busy} onClick={run}>
            Übernehmen
          </Button>
        </>
      }
    >
      <div className="grid justify-items-center gap-[14px]">
        <p className="small">Ziehen zum Verschieben, Regler oder Mausrad zum Zoomen.</p>
        <div
          ref={area}
          className="relative grid cursor-grab touch-none place-items-center overflow-hidden rounded-full bg-well active:cursor-grabbing"
          style={{ width: AVATAR_CROP_VIEWPORT, height: AVATAR_CROP_VIEWPORT }}
          {...gestures}
        >
          <img
            ref={image}
            className="absolute top-0 left-0 max-w-none select-none"
            src={imageSrc}
            alt=""
            draggable={false}
            hidden={!size}
            style={size ? placeOf(size, crop) : undefined}
            onLoad={({ currentTarget }) => {
              const { naturalWidth: width, naturalHeight: height } = currentTarget;
              setSize({ width, height });
            }}
            onError={() => setIsUnreadable(true)}
          />
          {!size && !isUnreadable && <span className="spin" />}
        </div>
        <div className="flex w-[260px] items-center gap-[12px] text-muted">
          <ZoomOut className="size-[16px]" aria-hidden="true" />
          <input
            type="range"
            className="range"
            aria-label="Zoom"
            min={1}
            max={AVATAR_MAX_ZOOM}
            step={0.01}
            disabled={!size}
            value={crop.zoom}
            onChange={({ target }) => size && setCrop(zoomCrop(crop, target.valueAsNumber, size))}
          />
          <ZoomIn aria-hidden="true" />
        </div>
      </div>
      {isUnreadable && <Notice>Bild konnte nicht gelesen werden.</Notice>}
      {error && <Notice>{error}</Notice>}
    </ModalDialog>
  );
}

function placeOf(size: PictureSize, { zoom, x, y }: typeof FIRST_CROP) {
  const scale = cropScale(size, zoom);
  return { width: size.width * scale, height: size.height * scale, translate: `${x}px ${y}px` };
}
