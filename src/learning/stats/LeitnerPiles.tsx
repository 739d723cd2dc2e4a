import { useMemo, useState } from 'react';
import { boxCounts } from '#/data/decks/leitner.ts';
import type { Flashcard } from '#/data/model/records.ts';
import { BoxPiles, type BoxPilesProps } from '../decks/BoxPiles.tsx';
import { LeitnerBoxesDialog } from '../study/boxes/LeitnerBoxesDialog.tsx';
import type { StudyRequest } from '../study/session/useStudy.ts';

export interface LeitnerPilesProps extends Pick<BoxPilesProps, 'describe' | 'className'> {
  cards: Flashcard[];
  /** Without it, the boxes can only be looked at. */
  onStartStudy?: (request: StudyRequest) => void;
}

/** The five boxes of all decks; each opens the overview at its cards. */
export function LeitnerPiles({ cards, onStartStudy, ...piles }: LeitnerPilesProps) {
  const counts = useMemo(() => boxCounts(cards), [cards]);
  const [openBox, setOpenBox] = useState<number>();
  return (
    <>
      <BoxPiles {...piles} counts={counts} caption={({ box }) => box} onChoose={setOpenBox} />
      <LeitnerBoxesDialog
        open={openBox !== undefined}
        initialBox={openBox}
        onClose={() => setOpenBox(undefined)}
        onStartStudy={onStartStudy}
      />
    </>
  );
}
