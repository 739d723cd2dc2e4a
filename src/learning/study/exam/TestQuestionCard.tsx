import { Check, Sparkles, X } from 'lucide-react';
import { type KeyboardEvent, memo } from 'react';
import type { ReviewOutcome } from '#/data/decks/leitner.ts';
import { isComposing } from '#/shell/layers/escapeKey.ts';
import type { Pronunciation } from '../answers/pronunciation.ts';
import { AnswerInput } from '../card/AnswerInput.tsx';
import { PronunciationLine } from '../card/CardFace.tsx';
import { optionLetter } from '../card/choiceOptions.ts';
import { OptionButton } from '../card/OptionButton.tsx';
import { OverruleButton } from '../card/OverruleButton.tsx';
import { OUTCOME_TONES } from '../modes/outcomes.ts';
import { isAnswered, type TestAnswer, type TestItem } from './testItems.ts';

interface TestQuestionCardProps {
  item: TestItem;
  index: number;
  given?: TestAnswer;
  /** Absent until the test is handed in. */
  outcome?: ReviewOutcome;
  pron?: Pronunciation;
  aiNote?: string;
  onAnswer: (index: number, given: TestAnswer) => void;
  /** Absent until the test is handed in. */
  onOverrule?: (index: number) => void;
}

export const TestQuestionCard = memo(function TestQuestionCard(props: TestQuestionCardProps) {
  const { item, index, given, outcome, aiNote } = props;
  const isWrong = outcome === 'wrong';
  const tone = outcome ? OUTCOME_TONES[isWrong ? 'wrong' : 'correct'] : 'var(--theme-primary)';
  const caption = [item.label, item.kind === 'tf' && 'Wahr oder falsch?']
    .filter(Boolean)
    .join(' · ');
  const Mark = isWrong ? X : Check;

  return (
    <fieldset
      className="exam-question tone"
      style={{ '--tone': tone }}
      aria-label={`Aufgabe ${index + 1}`}
      data-outcome={outcome}
    >
      <div className="flex items-center gap-2">
        <span className="badge num">{index + 1}</span>
        <span className="caps grow">{caption}</span>
        {outcome && (
          <Mark className="text-tone-text" role="img" aria-label={isWrong ? 'falsch' : 'richtig'} />
        )}
      </div>
      <p className="exam-prompt">
        <span lang={item.promptLanguage}>{item.prompt}</span>
        {item.kind === 'tf' && (
          <span className="block text-second" lang={item.answerLanguage}>
            → {item.shown}
          </span>
        )}
      </p>
      <fieldset className="min-w-0" disabled={outcome !== undefined}>
        <AnswerControls {...props} />
      </fieldset>
      {outcome && outcome !== 'correct' && item.kind === 'write' && (
        <p className="good">
          Richtig: <b lang={item.answerLanguage}>{item.answer}</b>
        </p>
      )}
      <PronunciationLine pron={props.pron} />
      {aiNote && (
        <p className="well flex gap-2 px-3 py-2.5 text-sm">
          <Sparkles size={16} className="mt-0.5 text-accent-text" role="img" aria-label="KI" />
          {aiNote}
        </p>
      )}
      {isWrong && item.kind === 'write' && isAnswered(given) && (
        <OverruleButton onClick={() => props.onOverrule?.(index)} />
      )}
    </fieldset>
  );
});

function AnswerControls({ item, index, given, outcome, onAnswer }: TestQuestionCardProps) {
  const option = (value: TestAnswer, right: TestAnswer) => ({
    isPicked: given === value,
    // The AI can accept another option than the right one.
    isCorrect: value === right || (given === value && outcome !== 'wrong'),
    isRevealed: outcome !== undefined,
    onPick: () => onAnswer(index, value),
  });

  switch (item.kind) {
    case 'choice':
      return (
        <div className="answer-options">
          {item.options.map((text, place) => (
            <OptionButton
              key={optionLetter(place)}
              letter={optionLetter(place)}
              language={item.answerLanguage}
              {...option(place, item.correctIndex)}
            >
              {text}
            </OptionButton>
          ))}
        </div>
      );
    case 'tf':
      return (
        <div className="grid grid-cols-(--two-columns) gap-2 *:justify-center">
          <OptionButton {...option(true, item.truth)}>Stimmt</OptionButton>
          <OptionButton {...option(false, item.truth)}>Stimmt nicht</OptionButton>
        </div>
      );
    case 'write':
      return (
        <AnswerInput
          className="input disabled:opacity-100"
          aria-label={item.prompt}
          lang={item.answerLanguage}
          placeholder="Antwort …"
          enterKeyHint="next"
          value={String(given ?? '')}
          onChange={(text) => onAnswer(index, text)}
          onKeyDown={moveOnWithEnter}
        />
      );
  }
}

/** Enter focuses the next question, or after the last one the button that hands the test in. */
function moveOnWithEnter(event: KeyboardEvent<HTMLInputElement>) {
  if (event.key !== 'Enter' || isComposing(event.nativeEvent)) return;
  event.preventDefault();
  const field = event.currentTarget;
  const controls = [
    ...(field.closest('.study-run')?.querySelectorAll<HTMLElement>('input, button') ?? []),
  ];
  controls[controls.indexOf(field) + 1]?.focus();
}
