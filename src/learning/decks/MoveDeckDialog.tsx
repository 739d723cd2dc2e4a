import { Check } from 'lucide-react';
import type { Deck, DeckFolder } from '#/data/model/records.ts';
import { ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import { FolderIcon } from './FolderIcon.tsx';

interface MoveDeckDialogProps {
  /** The deck to move; the dialog is open while it is set. */
  deck?: Deck;
  folders: DeckFolder[];
  onClose: () => void;
  onPick: (folderId: string | undefined) => void;
}

export function MoveDeckDialog({ deck, folders, onClose, onPick }: MoveDeckDialogProps) {
  const current = folders.find(({ id }) => id === deck?.folderId);

  return (
    <ModalDialog
      open={deck !== undefined}
      onClose={onClose}
      title={`„${deck?.name}“ verschieben`}
      maxWidth="28rem"
      contentClassName="gap-2 pt-2"
    >
      <div className="rows">
        {[undefined, ...folders].map((folder) => (
          <button
            key={folder?.id ?? ''}
            type="button"
            className="row"
            aria-pressed={folder === current}
            onClick={() => {
              onPick(folder?.id);
              onClose();
            }}
          >
            <FolderIcon folder={folder} />
            <b className="hyphens-auto wrap-anywhere grow">{folder?.name ?? 'Ohne Ordner'}</b>
            {folder === current && <Check className="text-accent-text" aria-hidden="true" />}
          </button>
        ))}
      </div>
      {folders.length === 0 && <p className="small">Noch keine Ordner – leg oben einen an.</p>}
    </ModalDialog>
  );
}
