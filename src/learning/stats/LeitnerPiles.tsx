import { useMemo, useState } from 'react';
import { boxCounts } from '#/data/decks/leitner.ts';
import type { Flashcard } from '#/data/model/records.ts';
import { BoxPiles } from '../decks/BoxPiles.tsx';
import { LeitnerBoxesDialog } from '../study/boxes/LeitnerBoxesDialog.tsx';
import type { StudyRequest } from '../study/session/useStudy.ts';

interface LeitnerPilesProps {
  cards: Flashcard[];
  /** Without it, the cards can be viewed but not studied. */
  onStartStudy?: (request: StudyRequest) => void;
  className?: string;
}

/** The five boxes with the cards of all decks; a tap on a box lists its cards. */
export function LeitnerPiles({ cards, onStartStudy, className }: LeitnerPilesProps) {
  const counts = useMemo(() => boxCounts(cards), [cards]);
  const [openBox, setOpenBox] = useState<number>();
  return (
    <>
      <BoxPiles
        className={className}
        counts={counts}
        caption={({ box }) => box}
        onChoose={setOpenBox}
      />
      <LeitnerBoxesDialog
        open={openBox !== undefined}
        initialBox={openBox}
        onClose={() => setOpenBox(undefined)}
        onStartStudy={onStartStudy}
      />
    </>
  );
}
