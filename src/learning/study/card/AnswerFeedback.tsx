import './answering.css';
import { ArrowRight, Check, X } from 'lucide-react';
import type { ReviewOutcome } from '#/data/decks/leitner.ts';
import { useHasSettled } from '#/shell/hooks/useHasSettled.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { classNames } from '#/shell/kit/classNames.ts';
import { OUTCOME_TONES, VERDICTS } from '../modes/outcomes.ts';
import { useDelayedFocus } from '../modes/useDelayedFocus.ts';
import { ReadAloudButton } from '../speech/ReadAloudButton.tsx';
import { sideLanguage } from '../speech/sideLanguage.ts';
import { CardNoteLine, PronunciationLine } from './CardFace.tsx';
import type { CardSides } from './cardSides.ts';
import { OverruleButton } from './OverruleButton.tsx';

export interface AnswerVerdict {
  outcome: ReviewOutcome;
  hint?: string;
  isPart?: boolean;
}

interface AnswerFeedbackProps extends AnswerVerdict {
  sides: CardSides;
  typed: string;
  note?: string;
  onNext: () => void;
  onOverrule: () => void;
}

/** The verdict on a typed answer. */
export function AnswerFeedback(props: AnswerFeedbackProps) {
  const { outcome, hint, isPart, sides, typed } = props;
  // Overruling the verdict removes the button that had the focus, so "Weiter" is focused again.
  const panel = useDelayedFocus(outcome);
  // Above a phone's keyboard, "Weiter" appears where "Prüfen" was: a double tap must not press it.
  const hasSettled = useHasSettled(outcome);

  return (
    <div
      ref={panel}
      className={classNames('answer-verdict tone arrives', !hasSettled && 'pointer-events-none')}
      style={{ '--tone': OUTCOME_TONES[outcome] }}
    >
      <div className="flex items-start gap-3">
        <div className="grid grow gap-2" role="alert">
          <p className="answer-verdict-title">
            <i>{outcome === 'wrong' ? <X aria-hidden="true" /> : <Check aria-hidden="true" />}</i>
            {hint ?? VERDICTS[outcome]}
          </p>
          {outcome !== 'correct' && (
            <div>
              <p className="small">Richtige Antwort:</p>
              <p className="answer-verdict-expected" lang={sideLanguage(sides.answerLabel)}>
                {sides.answer}
              </p>
              {typed.trim() && <p className="small wrap-anywhere">Du: „{typed}“</p>}
            </div>
          )}
          <PronunciationLine pron={sides.pron} />
          <CardNoteLine note={props.note} />
        </div>
        <ReadAloudButton text={sides.answer} label={sides.answerLabel} />
      </div>
      {(outcome === 'wrong' || isPart) && <OverruleButton onClick={props.onOverrule} />}
      <Button variant="primary" size="lg" className="study-go" onClick={props.onNext}>
        Weiter <ArrowRight aria-hidden="true" />
      </Button>
    </div>
  );
}
