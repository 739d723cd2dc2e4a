import { BookmarkPlus, Check } from 'lucide-react';
import { Button, type ButtonProps } from '#/shell/kit/Button.tsx';
import type { SharedDeckSaving } from './useSaveSharedDeck.ts';

export function SaveDeckButton({ saving, ...button }: ButtonProps & { saving: SharedDeckSaving }) {
  const restingLabel = saving.isSaved ? 'Gespeichert!' : 'In pultino speichern';
  return (
    <Button
      {...button}
      icon={saving.isSaved ? <Check aria-hidden="true" /> : <BookmarkPlus aria-hidden="true" />}
      busy={saving.busy}
      disabled={!saving.canSave}
      onClick={() => saving.run()}
    >
      {saving.busy ? 'Importiere …' : restingLabel}
    </Button>
  );
}
