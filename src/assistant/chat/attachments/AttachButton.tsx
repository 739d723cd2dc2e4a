import { Paperclip, Sparkles, X } from 'lucide-react';
import { useRef } from 'react';
import { useAiFeatures } from '#/data/hooks/useFeatureFlags.ts';
import { FileInput } from '#/shell/kit/FileInput.tsx';
import { keepFocus } from '../../capture/chips/keepFocus.ts';
import { MAX_ATTACHMENTS } from './attachmentFiles.ts';

const ACCEPTED_TYPES = 'image/*,application/pdf,text/plain,text/csv,.txt,.csv,.md';

/** Only a decorative icon while the AI may make neither cards nor homework from files. */
export function AttachButton({
  count,
  onPick,
}: {
  count: number;
  onPick: (files: File[]) => void;
}) {
  const { cards, homework } = useAiFeatures();
  const picker = useRef<HTMLInputElement>(null);
  if (!cards && !homework) {
    return (
      <span className="capture-button">
        <Sparkles aria-hidden="true" />
      </span>
    );
  }
  return (
    <>
      <button
        type="button"
        className="capture-button disabled:opacity-45"
        aria-label="Foto oder PDF anhängen"
        disabled={count >= MAX_ATTACHMENTS}
        onMouseDown={keepFocus}
        onClick={() => picker.current?.click()}
      >
        <Paperclip />
      </button>
      <FileInput ref={picker} accept={ACCEPTED_TYPES} multiple onPick={onPick} />
    </>
  );
}

export function AttachmentPills({
  files,
  onChange,
}: {
  files: File[];
  onChange: (files: File[]) => void;
}) {
  return files.map((file, index) => (
    <button
      // biome-ignore lint/suspicious/noArrayIndexKey: a camera gives every photo the same name
      key={index}
      type="button"
      className="flex h-8 max-w-32 items-center gap-1 rounded-full bg-accent-soft pr-2 pl-3 font-semibold text-accent-text text-sm"
      aria-label={`${file.name} entfernen`}
      onMouseDown={keepFocus}
      onClick={() => onChange(files.toSpliced(index, 1))}
    >
      <span className="cut">{file.name}</span>
      <X className="size-4 flex-none" />
    </button>
  ));
}
