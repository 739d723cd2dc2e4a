import { useEffect, useEffectEvent, useState } from 'react';
import { newId } from '#/data/base/newId.ts';

const TIMETABLE_PHOTO_LIMIT = 4;

export interface PickedFile {
  id: string;
  file: File;
  /** The preview; a PDF has none. */
  url?: string;
}

export type PickedFiles = ReturnType<typeof usePickedFiles>;

/** The photos and PDFs of a timetable, and the pupil's hint for the AI. */
export function usePickedFiles() {
  const [items, setItems] = useState<PickedFile[]>([]);
  const [note, setNote] = useState('');
  const releaseAll = useEffectEvent(() => items.forEach(release));
  useEffect(() => () => releaseAll(), []);

  function add(files: File[]): void {
    const added = files.slice(0, TIMETABLE_PHOTO_LIMIT - items.length).map((file) => ({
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

  return { items, isFull: items.length >= TIMETABLE_PHOTO_LIMIT, add, remove, note, setNote };
}

function release({ url }: PickedFile): void {
  if (url) URL.revokeObjectURL(url);
}
