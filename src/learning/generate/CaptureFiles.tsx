/*
 * Collects the photos and PDFs that the wizard will send, and lets the user mark areas on a photo.
 * Two file inputs, one for the camera and one for the chooser, feed the same add function, and the
 * pages themselves are kept in wizard.captured. The grid shows them as tiles and opens the zone
 * editor for one photo at a time. Zones that are applied go to the wizard, which holds the result.
 */
import './generate.css';
import { Camera, Check, FileText, Images, Lasso, Plus, X } from 'lucide-react';
import { useRef, useState } from 'react';
import { Button } from '#/shell/kit/Button.tsx';
import { FileInput } from '#/shell/kit/FileInput.tsx';
import { ScanZoneEditor } from './ScanZoneEditor.tsx';
import { SCAN_KEEP_COLOR } from './scanZones.ts';
import type { CardWizard } from './useAiCardWizard.ts';
import type { CaptureItem } from './useCaptureItems.ts';

/** Camera, file choice, and the pages picked so far. */
export function CaptureFiles({ wizard }: { wizard: CardWizard }) {
  const { items, isFull } = wizard.captured;
  // The buttons below open the pickers by calling click() on these inputs, so both inputs must
  // stay mounted in each layout.
  const camera = useRef<HTMLInputElement>(null);
  const chooser = useRef<HTMLInputElement>(null);
  const isVocab = wizard.form.mode === 'vocab';
  // No page can be added once the collection is full or while the wizard works.
  const isLocked = isFull || wizard.busy;
  // Shared by the camera button and the "Seite" tile in the grid. The optional call covers the
  // time before the input is mounted.
  const openCamera = () => camera.current?.click();

  // Both inputs end here. Clearing the error afterwards keeps a message about an earlier attempt
  // from standing beside the new pages.
  function add(files: File[]) {
    wizard.captured.add(files);
    wizard.clearError();
  }

  // Built once and placed in one of two spots: inside the dashed box with instructions while a
  // vocabulary scan has no page yet, otherwise on its own below the grid.
  const buttons = (
    <div className="grid w-full grid-cols-(--two-columns) gap-2">
      <Button
        variant={isVocab && items.length === 0 ? 'primary' : 'soft'}
        icon={<Camera />}
        disabled={isLocked}
        onClick={openCamera}
      >
        Kamera
      </Button>
      <Button icon={<Images />} disabled={isLocked} onClick={() => chooser.current?.click()}>
        {isVocab ? 'Fotos' : 'Fotos & PDF'}
      </Button>
    </div>
  );

  // The chooser allows several files at once, the camera input does not. capture="environment"
  // asks the device for its rear camera.
  return (
    <div className="grid gap-3">
      {items.length > 0 && <ItemGrid wizard={wizard} onAddPage={openCamera} />}
      {isVocab && items.length === 0 ? (
        <div className="ai-cards-dashed px-5 py-6">
          <Camera className="mb-1 size-8 text-accent-text" aria-hidden="true" />
          <b className="title">Fotografier die Vokabelseite</b>
          <p className="small mb-3 max-w-80">
            Die ganze Tabelle aufs Bild. Quer oder schief ist okay – für mehrere Seiten einfach
            mehrere Fotos.
          </p>
          {buttons}
        </div>
      ) : (
        buttons
      )}
      <FileInput ref={chooser} accept="image/*,application/pdf" multiple onPick={add} />
      <FileInput ref={camera} accept="image/*" capture="environment" onPick={add} />
    </div>
  );
}

/**
 * Names follow the position in the list: after the first tile is removed, "Foto 2" becomes "Foto
 * 1". PDFs take part in this count too.
 */
function ItemGrid({ wizard, onAddPage }: { wizard: CardWizard; onAddPage: () => void }) {
  const { captured, busy } = wizard;
  // The page whose zones are being edited; null means the editor is closed.
  const [edited, setEdited] = useState<CaptureItem | null>(null);
  // The editor gets the original photo where there is one, because item.url may already show a
  // crop and the zones refer to the whole picture.
  return (
    <div className="grid grid-cols-3 gap-2 sm:grid-cols-4">
      {captured.items.map((item, index) => (
        <ItemTile
          key={item.id}
          item={item}
          name={`Foto ${index + 1}`}
          disabled={busy}
          onRemove={() => captured.remove(item)}
          onChooseZones={() => setEdited(item)}
        />
      ))}
      {!captured.isFull && (
        <button
          type="button"
          className="ai-cards-dashed aspect-3/4 font-semibold text-second text-sm"
          disabled={busy}
          onClick={onAddPage}
        >
          <Plus aria-hidden="true" />
          Seite
        </button>
      )}
      {edited && (
        <ScanZoneEditor
          src={edited.original?.url ?? edited.url}
          initial={edited.zones ?? []}
          onCancel={() => setEdited(null)}
          onApply={(zones) => {
            // Closes the editor at once instead of waiting for the wizard. The next line can still
            // use edited, since this closure keeps the old value.
            setEdited(null);
            void wizard.applyScanZones(edited, zones);
          }}
        />
      )}
    </div>
  );
}

interface ItemTileProps {
  item: CaptureItem;
  name: string;
  disabled: boolean;
  onRemove: () => void;
  onChooseZones: () => void;
}

/**
 * A page with a url gets a preview and the button for zones; one without is shown as a PDF and can
 * just be removed. The check mark appears as soon as item.zones is set, even to an empty list,
 * because arrays are truthy. The remove button is 1.75rem wide, and its after element adds 0.5rem
 * on each side, which makes a touch area of 2.75rem.
 */
function ItemTile({ item, name, disabled, onRemove, onChooseZones }: ItemTileProps) {
  return (
    <div className="well relative grid aspect-3/4 place-content-center justify-items-center font-semibold text-second text-sm">
      {item.url ? (
        <>
          <img
            className="absolute inset-0 size-full rounded-md border border-line object-cover"
            src={item.url}
            alt={name}
          />
          <Button
            size="sm"
            className={`tone absolute inset-x-1.5 bottom-1.5 gap-1 px-0 shadow-raised ${item.zones ? 'bg-tone text-white' : 'bg-sheet'}`}
            style={{ '--tone': SCAN_KEEP_COLOR }}
            icon={item.zones ? <Check /> : <Lasso />}
            aria-label={`Bereich von ${name} wählen`}
            disabled={disabled}
            onClick={onChooseZones}
          >
            Bereich
          </Button>
        </>
      ) : (
        <>
          <FileText aria-hidden="true" />
          PDF
        </>
      )}
      <button
        type="button"
        className="absolute top-1.5 right-1.5 grid size-7 place-items-center rounded-full bg-sheet text-strong shadow-raised after:absolute after:-inset-2"
        aria-label={`${name} entfernen`}
        disabled={disabled}
        onClick={onRemove}
      >
        <X className="size-4" aria-hidden="true" />
      </button>
    </div>
  );
}
