import { useEffect, useRef } from 'react';
import { type PickedFile, usePickedFiles } from '#/shell/photos/usePickedFiles.ts';
import { cropToScanZones } from './cropService.ts';
import type { ScanZone } from './scanZones.ts';

const AI_CARDS_MAX_FILES = 8;

/** A photo or PDF from which the AI makes flashcards. */
export interface CaptureItem extends PickedFile {
  /** The zones by which the photo was cropped. */
  zones?: ScanZone[];
}

export function useCaptureItems() {
  const { setItems, ...picked } = usePickedFiles<CaptureItem>(AI_CARDS_MAX_FILES);
  const isShown = useRef(false);
  useEffect(() => {
    isShown.current = true;
    return () => {
      isShown.current = false;
    };
  }, []);

  /** Always crops the original photo, not an earlier crop. If that fails, the item is unchanged. */
  async function applyScanZones(item: CaptureItem, zones: ScanZone[]): Promise<void> {
    const original = item.original ?? { file: item.file, url: item.url };
    const crop = zones.length > 0 ? await cropToScanZones(original.file, zones) : null;
    if (!isShown.current) return;

    if (item.original && item.url) URL.revokeObjectURL(item.url);
    const photo = crop ? { file: crop, url: URL.createObjectURL(crop), original, zones } : original;
    setItems((last) => last.map((other) => (other === item ? { id: item.id, ...photo } : other)));
  }

  return { ...picked, applyScanZones };
}
