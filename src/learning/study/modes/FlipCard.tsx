/*
 * Draws one card of the pile, with the prompt on one face and the answer, pronunciation and note
 * on the other. The parent owns the state: `isRevealed` and `leavesAs` come in as props, and
 * gestures go back out through `onTurn` and `onSwipe`. Both faces stay mounted, and the flags
 * decide which one is turned away and which takes the focus.
 */
import { leitnerBox, type ReviewOutcome } from '#/data/decks/leitner.ts';
import type { Flashcard } from '#/data/model/records.ts';
import { LEITNER_BOX_COUNT } from '#/data/model/schoolConstants.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { CardFace, CardNoteLine, PronunciationLine } from '../card/CardFace.tsx';
import { type Asking, resolveCardSides } from '../card/cardSides.ts';
import { OUTCOME_TONES } from './outcomes.ts';
import { useCardSwipe } from './useCardSwipe.ts';

/**
 * Both stamps are in the markup all the time, told apart by `data-outcome`. A 'partial' rating has
 * none.
 */
const STAMPS = [
  { outcome: 'correct', text: 'GEWUSST' },
  { outcome: 'wrong', text: 'NOCHMAL' },
] as const;

interface FlipCardProps {
  card: Flashcard;
  asking: Asking;
  isRevealed: boolean;
  /** Set on a card that was rated and now flies off the pile. */
  leavesAs?: ReviewOutcome;
  onTurn: () => void;
  onSwipe: (outcome: ReviewOutcome) => void;
}

export function FlipCard({ card, asking, isRevealed, leavesAs, onTurn, onSwipe }: FlipCardProps) {
  const gestures = useCardSwipe(isRevealed, onTurn, onSwipe);
  const sides = resolveCardSides(card, asking);
  // A leaving card is made inert, so it takes no focus and no second swipe on its way out.
  const isLeaving = leavesAs !== undefined;
  // The parent gives the same `isRevealed` to the whole pile. A leaving card must show its answer
  // even when that flag is already false for the next card.
  const showsBack = isRevealed || isLeaving;
  const badge = <Badge>{`Stufe ${leitnerBox(card.box)}/${LEITNER_BOX_COUNT}`}</Badge>;

  return (
    <div
      className="card-top flip-card"
      data-leaves={leavesAs}
      inert={isLeaving}
      aria-hidden={isLeaving}
      {...gestures}
    >
      <div className="flip-turner" data-revealed={showsBack}>
        <CardFace
          label={sides.promptLabel}
          text={sides.prompt}
          badge={badge}
          hint="Tippen zum Aufdecken"
          isTurnedAway={showsBack}
          takesFocus={!showsBack}
        />
        <CardFace
          label={sides.answerLabel}
          text={sides.answer}
          badge={badge}
          isTurnedAway={!showsBack}
          takesFocus={showsBack}
        >
          <PronunciationLine pron={sides.pron} />
          <CardNoteLine note={card.note} />
        </CardFace>
      </div>
      {STAMPS.map(({ outcome, text }) => (
        <span
          key={outcome}
          className="flip-stamp tone"
          style={{ '--tone': OUTCOME_TONES[outcome] }}
          data-outcome={outcome}
          aria-hidden="true"
        >
          {text}
        </span>
      ))}
    </div>
  );
}
