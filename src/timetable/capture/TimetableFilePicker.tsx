import { Camera, FileText, FileUp, Plus, X } from 'lucide-react';
import { type ChangeEvent, type ReactNode, useRef } from 'react';
import { Button } from '#/shell/kit/Button.tsx';
import { FormField } from '#/shell/kit/FormField.tsx';
import type { PickedFile, PickedFiles } from './usePickedFiles.ts';

const NOTE_MAX = 500;
const LARGE_BUTTON = 'min-h-24 flex-col gap-2 whitespace-normal px-2';

export interface TimetableFilePickerProps {
  picked: PickedFiles;
  fileLabel: string;
  noteLabel: string;
  /** Stands under the two buttons. */
  tip?: ReactNode;
  disabled?: boolean;
}

/** Camera, file choice, the previews and the hint for the AI. */
export function TimetableFilePicker(props: TimetableFilePickerProps) {
  const { picked, fileLabel, noteLabel, tip, disabled = false } = props;
  const camera = useRef<HTMLInputElement>(null);
  const chooser = useRef<HTMLInputElement>(null);
  const canAdd = !disabled && !picked.isFull;

  function add({ target }: ChangeEvent<HTMLInputElement>) {
    picked.add([...(target.files ?? [])]);
    // So that the same file can be picked again.
    target.value = '';
  }

  return (
    <div className="flex flex-col gap-4">
      <input
        ref={camera}
        type="file"
        hidden
        accept="image/*"
        capture="environment"
        onChange={add}
      />
      <input
        ref={chooser}
        type="file"
        hidden
        accept="image/*,application/pdf"
        multiple
        onChange={add}
      />
      <div className="grid grid-cols-2 gap-3">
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
          icon={<FileUp aria-hidden="true" className="size-7!" />}
          disabled={!canAdd}
          onClick={() => chooser.current?.click()}
        >
          {fileLabel}
        </Button>
      </div>
      {tip && <p className="small">{tip}</p>}
      {picked.items.length > 0 && (
        <>
          <div className="grid grid-cols-4 gap-2">
            {picked.items.map((item) => (
              <Preview key={item.id} item={item} disabled={disabled} onRemove={picked.remove} />
            ))}
            {canAdd && <AnotherPhoto onClick={() => camera.current?.click()} />}
          </div>
          <FormField label={noteLabel}>
            <textarea
              className="input min-h-20 py-3"
              placeholder="z. B. „Die 1. Stunde beginnt um 7:55“ oder „Ich habe Latein, nicht Französisch“"
              maxLength={NOTE_MAX}
              value={picked.note}
              onChange={(event) => picked.setNote(event.target.value)}
            />
          </FormField>
        </>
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
        className="absolute top-1 right-1 grid size-6 place-items-center rounded-full bg-sheet text-strong shadow-raised after:absolute after:-inset-2.5"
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
