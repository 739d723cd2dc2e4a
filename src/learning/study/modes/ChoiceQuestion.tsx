/*
 * Asks one card as a multiple-choice question and holds its state from the first tap until the
 * parent moves on. A pick is recorded with `reviews` and then goes through `show`, which sets the
 * verdict, plays the haptic and tells the parent. A correct outcome moves on by itself after
 * `pauseMs`; a wrong one waits for the button or for an overrule, which goes through `show` again.
 */
import { ArrowRight } from 'lucide-react';
import { useState } from 'react';
import type { ReviewOutcome } from '#/data/decks/leitner.ts';
import type { Flashcard } from '#/data/model/records.ts';
import { useDelay } from '#/shell/hooks/useDelay.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { resolveCardSides } from '../card/cardSides.ts';
import { buildChoiceOptions, optionLetter } from '../card/choiceOptions.ts';
import { OptionButton } from '../card/OptionButton.tsx';
import { OverruleButton } from '../card/OverruleButton.tsx';
import { sideLanguage } from '../speech/sideLanguage.ts';
import type { ModeProps } from './modeProps.ts';
import { OUTCOME_TONES, playOutcomeHaptic, VERDICTS } from './outcomes.ts';
import { useDelayedFocus } from './useDelayedFocus.ts';
import { useStudyKeys } from './useStudyKeys.ts';

interface ChoiceQuestionProps extends Pick<ModeProps, 'pool' | 'asking' | 'reviews'> {
  card: Flashcard;
  /** How long a right answer is shown. After a wrong one, the pupil says when to go on. */
  pauseMs: number;
  /**
   * Runs a second time, with 'correct', when the pupil overrules a wrong verdict.
   */
  onAnswer?: (outcome: ReviewOutcome) => void;
  onNext: (outcome: ReviewOutcome) => void;
}

/** Answered by tap, or by an option's letter or number. Each question needs its own `key`. */
export function ChoiceQuestion(props: ChoiceQuestionProps) {
  const { card, pool, asking, reviews } = props;
  // Built once, in the state initialiser, so a re-render cannot change the options or
  // `correctIndex` while the question is open.
  const [{ options, correctIndex }] = useState(() => buildChoiceOptions(card, pool, asking));
  const [picked, setPicked] = useState<number | null>(null);
  const [outcome, setOutcome] = useState<ReviewOutcome>();
  const [isFirst, setIsFirst] = useState(false);
  const language = sideLanguage(resolveCardSides(card, asking).answerLabel);

  function pick(index: number) {
    // Only the first pick counts. The shortcuts stay bound after the answer, so without this a
    // later key press would record another review.
    if (picked !== null) return;
    const result = index === correctIndex ? 'correct' : 'wrong';
    setPicked(index);
    // Kept for `overrule`: if `record` returned false, overruling changes the verdict on screen
    // and tells the parent, but leaves `reviews` alone.
    setIsFirst(reviews.record(card, result));
    show(result);
  }

  function overrule() {
    if (isFirst) reviews.overrule(card, 'correct');
    show('correct');
  }

  function show(result: ReviewOutcome) {
    setOutcome(result);
    playOutcomeHaptic(result);
    props.onAnswer?.(result);
  }

  // An overrule sets the outcome to 'correct' as well, so it leads to the same pause and then to
  // the next card.
  useDelay(outcome === 'correct', props.pauseMs, () => props.onNext('correct'));
  const verdict = useDelayedFocus(outcome === 'wrong');
  // Gives each option two keys, its letter in lower case and its number counted from 1: the option
  // at index 1 answers to 'b' and 2.
  const keys = options.flatMap((_, index) =>
    [optionLetter(index).toLowerCase(), index + 1].map((key) => [key, () => pick(index)]),
  );
  useStudyKeys(Object.fromEntries(keys));

  return (
    <>
      <div className="answer-options arrives">
        {options.map((option, index) => (
          <OptionButton
            key={option}
            letter={optionLetter(index)}
            language={language}
            isPicked={index === picked}
            isCorrect={index === correctIndex || (index === picked && outcome === 'correct')}
            isRevealed={picked !== null}
            onPick={() => pick(index)}
          >
            {option}
          </OptionButton>
        ))}
      </div>
      <div
        ref={verdict}
        className="choice-verdict tone"
        style={{ '--tone': outcome && OUTCOME_TONES[outcome] }}
      >
        <p role="status">
          {outcome && VERDICTS[outcome]}
          {outcome === 'wrong' && (
            <span className="vh">
              . Richtig ist: <span lang={language}>{options[correctIndex]}</span>
            </span>
          )}
        </p>
        {outcome === 'wrong' && (
          <Button
            variant="primary"
            size="lg"
            className="study-go"
            onClick={() => props.onNext('wrong')}
          >
            Weiter <ArrowRight aria-hidden="true" />
          </Button>
        )}
      </div>
      {outcome === 'wrong' && <OverruleButton onClick={overrule} />}
    </>
  );
}
