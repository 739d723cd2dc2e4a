import { useState } from 'react';
import type { ReviewOutcome } from '#/data/decks/leitner.ts';
import type { Flashcard } from '#/data/model/records.ts';
import { useDelay } from '#/shell/hooks/useDelay.ts';
import { buildChoiceOptions, optionLetter } from '../card/choiceOptions.ts';
import { OptionButton } from '../card/OptionButton.tsx';
import type { ModeProps } from './modeProps.ts';
import { playOutcomeHaptic } from './outcomes.ts';
import { useStudyKeys } from './useStudyKeys.ts';

interface ChoiceQuestionProps extends Pick<ModeProps, 'pool' | 'asking' | 'reviews'> {
  card: Flashcard;
  /** How long the right option is shown. */
  pauseMs: number;
  onAnswer?: (outcome: ReviewOutcome) => void;
  onNext: (outcome: ReviewOutcome) => void;
}

/** The options for one card, by tap, letter or number. Each question needs a `key` of its own. */
export function ChoiceQuestion(props: ChoiceQuestionProps) {
  const { card, pool, asking, reviews } = props;
  const [{ options, correctIndex }] = useState(() => buildChoiceOptions(card, pool, asking));
  const [picked, setPicked] = useState<number | null>(null);
  const outcomeOf = (index: number | null) => (index === correctIndex ? 'correct' : 'wrong');

  function pick(index: number) {
    if (picked !== null) return;
    const outcome = outcomeOf(index);
    setPicked(index);
    reviews.record(card, outcome);
    playOutcomeHaptic(outcome);
    props.onAnswer?.(outcome);
  }

  useDelay(picked !== null, props.pauseMs, () => props.onNext(outcomeOf(picked)));
  const keys = options.flatMap((_, index) =>
    [optionLetter(index).toLowerCase(), index + 1].map((key) => [key, () => pick(index)]),
  );
  useStudyKeys(Object.fromEntries(keys));

  return (
    <div className="answer-options arrives">
      {options.map((option, index) => (
        <OptionButton
          key={option}
          letter={optionLetter(index)}
          isPicked={index === picked}
          isCorrect={index === correctIndex}
          isRevealed={picked !== null}
          onPick={() => pick(index)}
        >
          {option}
        </OptionButton>
      ))}
    </div>
  );
}
