import { useState } from 'react';
import type { Flashcard } from '#/data/model/records.ts';
import { useDelay } from '#/shell/hooks/useDelay.ts';
import { answerOutcome, checkCardAnswer } from '../answers/checkAnswer.ts';
import { resolveCardSides } from '../card/cardSides.ts';
import type { ModeProps } from './modeProps.ts';
import { playOutcomeHaptic } from './outcomes.ts';

export const METEOR_LIVES = 3;

const HITS_PER_LEVEL = 5;
const POINTS_PER_LEVEL = 10;
/** For this time, Enter does not close the solution: the pupil may still be typing an answer. */
const MIN_REVEAL_MS = 1200;

/** One game, in which the cards are repeated until all lives are lost. */
export function useMeteorGame(
  order: Flashcard[],
  mode: ModeProps,
  onOver: (score: number) => void,
) {
  const [turn, setTurn] = useState(0);
  const [hits, setHits] = useState(0);
  const [score, setScore] = useState(0);
  const [lives, setLives] = useState(METEOR_LIVES);
  const [isRevealed, setIsRevealed] = useState(false);
  const [canGoOn, setCanGoOn] = useState(false);
  const [typed, setTyped] = useState('');

  const card = order[turn % order.length];
  const sides = resolveCardSides(card, mode.asking);
  const level = Math.floor(hits / HITS_PER_LEVEL) + 1;
  const fallMs = Math.max(3500, 8000 - (level - 1) * 600);

  function answer(text: string) {
    if (isRevealed) return;
    const outcome = answerOutcome(checkCardAnswer(text, card, mode));
    mode.reviews.record(card, outcome);
    playOutcomeHaptic(outcome);
    setTyped('');
    if (outcome === 'wrong') {
      setLives(lives - 1);
      setIsRevealed(true);
      return;
    }
    setScore(score + POINTS_PER_LEVEL * level);
    setHits(hits + 1);
    setTurn(turn + 1);
  }

  useDelay(!isRevealed && turn, fallMs, () => answer(''));
  useDelay(isRevealed, MIN_REVEAL_MS, () => setCanGoOn(true));

  function goOn() {
    if (lives === 0) return onOver(score);
    setIsRevealed(false);
    setCanGoOn(false);
    setTurn(turn + 1);
  }

  return {
    ...{ turn, sides, hits, score, level, lives, fallMs, isRevealed, canGoOn, typed },
    type: (text: string) => setTyped(isRevealed ? '' : text),
    submit() {
      if (canGoOn) goOn();
      // An empty answer is ignored: a second Enter after a hit is no answer to the next card.
      else if (typed.trim()) answer(typed);
    },
  };
}
