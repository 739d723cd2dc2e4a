import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { newId } from '#/data/base/newId.ts';
import { cropToScanZones } from './cropService.ts';
import type { ScanZone } from './scanZones.ts';

const AI_CARDS_MAX_FILES = 8;

/** A photo or PDF in the wizard. */
export interface CaptureItem {
  id: string;
  /** What is sent: the picked file, or its crop. */
  file: File;
  /** The preview of `file`; empty for a PDF. */
  url: string;
  isPdf: boolean;
  /** Only after a crop: the photo as it was picked. */
  original?: { file: File; url: string };
  zones?: ScanZone[];
}

/** The picked files, with preview addresses that last as long as their item. */
export function useCaptureItems() {
  const [items, setItems] = useState<CaptureItem[]>([]);
  const isShown = useRef(false);
  const releaseAll = useEffectEvent(() => items.forEach(release));
  useEffect(() => {
    isShown.current = true;
    return () => {
      isShown.current = false;
      releaseAll();
    };
  }, []);

  function add(files: File[]): void {
    setItems([...items, ...files.slice(0, AI_CARDS_MAX_FILES - items.length).map(captureItem)]);
  }

  function remove(item: CaptureItem): void {
    release(item);
    setItems(items.filter((other) => other !== item));
  }

  /** Always crops the photo as it was picked. When that fails, the item stays as it is. */
  async function applyScanZones(item: CaptureItem, zones: ScanZone[]): Promise<void> {
    const original = item.original ?? { file: item.file, url: item.url };
    const crop = zones.length > 0 ? await cropToScanZones(original.file, zones) : null;
    if (!isShown.current) return;

    if (item.original) URL.revokeObjectURL(item.url);
    const photo = crop ? { file: crop, url: URL.createObjectURL(crop), original, zones } : original;
    const next = { id: item.id, isPdf: false, ...photo };
    setItems((last) => last.map((other) => (other === item ? next : other)));
  }

  return { items, isFull: items.length >= AI_CARDS_MAX_FILES, add, remove, applyScanZones };
}

function captureItem(file: File): CaptureItem {
  const isPdf = file.type === 'application/pdf';
  return { id: newId(), file, isPdf, url: isPdf ? '' : URL.createObjectURL(file) };
}

function release({ url, original }: CaptureItem): void {
  if (url) URL.revokeObjectURL(url);
  if (original) URL.revokeObjectURL(original.url);
}
