import { Folder } from 'lucide-react';
import { parseHexColor } from '#/data/base/colors.ts';
import type { DeckFolder } from '#/data/model/records.ts';

/** For folders without a colour, and for cards whose deck is gone. */
export const NEUTRAL_TONE = 'rgb(var(--ink-400))';

export function FolderIcon({ folder }: { folder?: DeckFolder }) {
  return (
    <Folder
      className="tone fill-tone-soft text-tone-text"
      style={{ '--tone': parseHexColor(folder?.color ?? '') ?? NEUTRAL_TONE }}
      aria-hidden="true"
    />
  );
}
