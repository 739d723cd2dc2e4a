import { Camera, FileText, FolderOpen, Plus, X } from 'lucide-react';
import { type ReactNode, useEffect, useRef } from 'react';
import { Button } from '../kit/Button.tsx';
import { FileInput } from '../kit/FileInput.tsx';
import type { PickedFile, PickedFiles } from './usePickedFiles.ts';

const LARGE_BUTTON = 'min-h-27 flex-col gap-2.5 rounded-[20px] whitespace-normal px-2';

export interface PhotoPickerProps {
  picked: PickedFiles;
  fileLabel: string;
  imagesOnly?: boolean;
  /** Starts the camera as soon as the picker is shown. */
  opensCamera?: boolean;
  /** Shown below the two buttons. */
  tip?: ReactNode;
  disabled?: boolean;
}

/** Camera, file choice and the previews. */
export function PhotoPicker(props: PhotoPickerProps) {
  const { picked, fileLabel, tip, imagesOnly, opensCamera, disabled = false } = props;
  const camera = useRef<HTMLInputElement>(null);
  const chooser = useRef<HTMLInputElement>(null);
  const canAdd = !disabled && !picked.isFull;

  useEffect(() => {
    if (!opensCamera) return;
    const frame = requestAnimationFrame(() => camera.current?.click());
    return () => cancelAnimationFrame(frame);
  }, [opensCamera]);

  return (
    <div className="flex flex-col gap-4">
      <FileInput ref={camera} accept="image/*" capture="environment" onPick={picked.add} />
      <FileInput
        ref={chooser}
        accept={imagesOnly ? 'image/*' : 'image/*,application/pdf'}
        multiple
        onPick={picked.add}
      />
      <div className="grid grid-cols-(--two-columns) gap-2.5">
        <Button
          variant="soft"
          className={LARGE_BUTTON}
          icon={<Camera aria-hidden="true" className="size-7!" />}
          disabled={!canAdd}
          onClick={() => camera.current?.click()}
        >
          Foto aufnehmen
        </Button>
        <Button
          className={LARGE_BUTTON}
          icon={<FolderOpen aria-hidden="true" className="size-7!" />}
          disabled={!canAdd}
          onClick={() => chooser.current?.click()}
        >
          {fileLabel}
        </Button>
      </div>
      {tip && <p className="small text-balance text-center">{tip}</p>}
      {picked.items.length > 0 && (
        <div className="grid grid-cols-4 gap-2.5">
          {picked.items.map((item) => (
            <Preview key={item.id} item={item} disabled={disabled} onRemove={picked.remove} />
          ))}
          {canAdd && <AnotherPhoto onClick={() => camera.current?.click()} />}
        </div>
      )}
    </div>
  );
}

interface PreviewProps {
  item: PickedFile;
  disabled: boolean;
  onRemove: (item: PickedFile) => void;
}

function Preview({ item, disabled, onRemove }: PreviewProps) {
  return (
    <div className="relative grid aspect-square place-content-center justify-items-center rounded-control bg-well font-semibold text-second text-xs">
      {item.url ? (
        <img
          className="absolute inset-0 size-full rounded-control object-cover"
          src={item.url}
          alt={item.file.name}
        />
      ) : (
        <>
          <FileText aria-hidden="true" />
          PDF
        </>
      )}
      <button
        type="button"
        className="-top-1.5 -right-1 absolute grid size-6 place-items-center rounded-full bg-strong text-sheet ring-2 ring-sheet after:absolute after:-inset-2.5"
        aria-label="Bild entfernen"
        disabled={disabled}
        onClick={() => onRemove(item)}
      >
        <X aria-hidden="true" className="size-3.5!" />
      </button>
    </div>
  );
}

function AnotherPhoto({ onClick }: { onClick: () => void }) {
  return (
    <button
      type="button"
      className="grid aspect-square place-content-center justify-items-center rounded-control border border-control border-dashed text-center font-semibold text-second text-xs leading-tight"
      onClick={onClick}
    >
      <Plus aria-hidden="true" />
      Weiteres <br />
      Foto
    </button>
  );
}
