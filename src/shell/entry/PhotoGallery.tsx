import { Images } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { countOf } from '#/data/base/german.ts';
import { usePhotos, usePhotoUrl } from '#/data/hooks/usePhotos.ts';
import type { Photo } from '#/data/model/records.ts';
import type { PhotoOwner } from '#/data/services/photoService.ts';
import { PhotoViewer } from './PhotoViewer.tsx';
import { useMissingPhotoText } from './useMissingPhotoText.ts';

interface PhotoGalleryProps extends PhotoOwner {
  /** Before the heading. */
  icon?: ReactNode;
}

/** Shows the photos of a task or grade, or nothing at all if there are none. */
export function PhotoGallery({ refId, refType, icon }: PhotoGalleryProps) {
  const photos = usePhotos(refId, refType);
  const [openedPhoto, setOpenedPhoto] = useState<Photo | null>(null);
  if (photos.length === 0) return null;

  return (
    <section>
      <h3 className="mb-[10px] flex items-center gap-[6px] text-[1rem] *:size-[18px] *:text-muted">
        {icon}
        {countOf(photos.length, 'Foto', 'Fotos')}
      </h3>
      <ul className="grid grid-cols-2 gap-[10px] md:grid-cols-3">
        {photos.map((photo) => (
          <li key={photo.id}>
            <PhotoGalleryTile photo={photo} onOpen={() => setOpenedPhoto(photo)} />
          </li>
        ))}
      </ul>
      {openedPhoto && <PhotoViewer photo={openedPhoto} onClose={() => setOpenedPhoto(null)} />}
    </section>
  );
}

/** The gallery as the sheet of a grade shows it. */
export function PhotoStrip(owner: PhotoOwner) {
  return <PhotoGallery {...owner} icon={<Images aria-hidden="true" />} />;
}

function PhotoGalleryTile({ photo, onOpen }: { photo: Photo; onOpen: () => void }) {
  const { url, loading } = usePhotoUrl(photo);
  const missingText = useMissingPhotoText();
  return (
    <button
      type="button"
      className="group grid aspect-square w-full place-items-center overflow-hidden rounded-md bg-well text-muted text-sm"
      aria-label="Foto ansehen"
      onClick={onOpen}
    >
      {url ? (
        <img
          className="size-full object-cover transition-[scale] duration-(--dur-layout) group-hover:scale-104"
          src={url}
          alt=""
        />
      ) : (
        <span className="p-[10px]">{loading ? '…' : missingText}</span>
      )}
    </button>
  );
}
