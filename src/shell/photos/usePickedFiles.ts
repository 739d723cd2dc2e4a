import { useEffect, useEffectEvent, useState } from 'react';
import { newId } from '#/data/base/newId.ts';

export interface PickedFile {
  id: string;
  file: File;
  /** The preview; a PDF has none. */
  url?: string;
}

export type PickedFiles = ReturnType<typeof usePickedFiles>;

/** Photos and PDFs with their previews. Files beyond the limit are dropped. */
export function usePickedFiles(limit: number) {
  const [items, setItems] = useState<PickedFile[]>([]);
  const releaseAll = useEffectEvent(() => items.forEach(release));
  useEffect(() => () => releaseAll(), []);

  function add(files: File[]): void {
    const added = files.slice(0, limit - items.length).map((file) => ({
      id: newId(),
      file,
      url: file.type === 'application/pdf' ? undefined : URL.createObjectURL(file),
    }));
    setItems([...items, ...added]);
  }

  function remove(item: PickedFile): void {
    release(item);
    setItems(items.filter((other) => other !== item));
  }

  return { items, isFull: items.length >= limit, add, remove };
}

function release({ url }: PickedFile): void {
  if (url) URL.revokeObjectURL(url);
}
