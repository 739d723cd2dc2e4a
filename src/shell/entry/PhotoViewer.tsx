import { X } from 'lucide-react';
import { createPortal } from 'react-dom';
import { usePhotoUrl } from '#/data/hooks/usePhotos.ts';
import type { Photo } from '#/data/model/records.ts';
import { useFocusTrap } from '../layers/useFocusTrap.ts';
import { useLayer } from '../layers/useLayer.ts';

/** Back closes the photo before the dialog that it belongs to. */
const BACK_PRIORITY = 30;

interface PhotoViewerProps {
  photo: Photo;
  onClose: () => void;
}

/** One photo over the whole screen, above every dialog. */
export function PhotoViewer({ photo, onClose }: PhotoViewerProps) {
  const { url, loading } = usePhotoUrl(photo);
  const panel = useFocusTrap<HTMLDivElement>(true);
  useLayer(true, onClose, BACK_PRIORITY);

  return createPortal(
    <div className="dialog-layer photo-viewer" data-no-swipe="">
      <div ref={panel} role="dialog" aria-modal="true" aria-label="Foto" tabIndex={-1}>
        <button type="button" className="backdrop" tabIndex={-1} aria-hidden onClick={onClose} />
        {url ? <img src={url} alt="" /> : <p>{loading ? 'Lädt…' : 'Foto nicht verfügbar'}</p>}
        <button type="button" className="close" aria-label="Schließen" onClick={onClose}>
          <X />
        </button>
      </div>
    </div>,
    document.body,
  );
}
