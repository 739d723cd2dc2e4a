import { type FormEvent, useId, useState } from 'react';
import type { ReviewOutcome } from '#/data/decks/leitner.ts';
import type { Flashcard } from '#/data/model/records.ts';
import { useHasSettled } from '#/shell/hooks/useHasSettled.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { answerOutcome, checkCardAnswer } from '../answers/checkAnswer.ts';
import { AnswerFeedback, type AnswerVerdict } from '../card/AnswerFeedback.tsx';
import { AnswerInput } from '../card/AnswerInput.tsx';
import { resolveCardSides } from '../card/cardSides.ts';
import { sideLanguage } from '../speech/sideLanguage.ts';
import { KeyHint } from './KeyHint.tsx';
import type { ModeProps } from './modeProps.ts';
import { playOutcomeHaptic } from './outcomes.ts';

interface TypedQuestionProps extends Pick<ModeProps, 'pool' | 'asking' | 'tolerance' | 'reviews'> {
  card: Flashcard;
  /** Called a second time when the pupil overrules the verdict. */
  onAnswer?: (outcome: ReviewOutcome) => void;
  onNext: (outcome: ReviewOutcome) => void;
}

/** The field for one card's answer, then the verdict. Each question needs a `key` of its own. */
export function TypedQuestion({
  card,
  pool,
  asking,
  tolerance,
  reviews,
  onAnswer,
  onNext,
}: TypedQuestionProps) {
  const [typed, setTyped] = useState('');
  const [feedback, setFeedback] = useState<AnswerVerdict | null>(null);
  const [isFirst, setIsFirst] = useState(false);
  // False for a moment after the card appears. Otherwise a double tap on the previous card's
  // "Weiter" would give this card an empty answer.
  const takesEmptyAnswer = useHasSettled(card.id);
  const fieldId = useId();
  const sides = resolveCardSides(card, asking);

  function show(verdict: AnswerVerdict) {
    setFeedback(verdict);
    playOutcomeHaptic(verdict.outcome);
    onAnswer?.(verdict.outcome);
  }

  function check(event: FormEvent) {
    event.preventDefault();
    if (!typed && !takesEmptyAnswer) return;
    const result = checkCardAnswer(typed, card, { pool, asking, tolerance });
    const outcome = answerOutcome(result);
    setIsFirst(reviews.record(card, outcome));
    show({ ...result, outcome });
  }

  function overrule() {
    if (isFirst) reviews.overrule(card, 'correct');
    show({ outcome: 'correct' });
  }

  if (feedback) {
    return (
      <AnswerFeedback
        {...feedback}
        sides={sides}
        typed={typed}
        note={card.note}
        onOverrule={overrule}
        onNext={() => onNext(feedback.outcome)}
      />
    );
  }
  return (
    <form className="answer-form" onSubmit={check}>
      <label htmlFor={fieldId}>
        Deine Antwort{sides.answerLabel !== 'Antwort' && ` (${sides.answerLabel})`}
        <span className="vh"> zu „{sides.prompt}“</span>
      </label>
      {/* Focused during the tap on "Weiter": later, a phone would not open its keyboard. */}
      <AnswerInput
        id={fieldId}
        lang={sideLanguage(sides.answerLabel)}
        autoFocus
        placeholder="Antwort eintippen …"
        enterKeyHint="done"
        value={typed}
        onChange={setTyped}
      />
      <div className="grid grid-cols-[1fr_1.4fr] gap-2">
        <Button size="lg" className="study-go" onClick={check}>
          Weiß ich nicht
        </Button>
        <Button type="submit" variant="primary" size="lg" className="study-go">
          Prüfen
        </Button>
      </div>
      <KeyHint>Enter zum Prüfen</KeyHint>
    </form>
  );
}
