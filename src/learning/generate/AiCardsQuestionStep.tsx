import { Check } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { Button } from '#/shell/kit/Button.tsx';
import { LoadingLine } from '#/shell/kit/LoadingLine.tsx';
import { TextAreaField } from '#/shell/kit/TextField.tsx';
import type { FollowUpAnswer, FollowUpQuestion } from './followUps.ts';

interface AiCardsQuestionStepProps {
  question: FollowUpQuestion;
  index: number;
  count: number;
  /** What the pupil answered before going back. */
  answer?: FollowUpAnswer;
  busy: boolean;
  onAnswer: (answer: FollowUpAnswer) => void;
}

type AnswerProps = Pick<AiCardsQuestionStepProps, 'answer' | 'onAnswer'>;

export function AiCardsQuestionStep(props: AiCardsQuestionStepProps) {
  const { question, index, count, answer, busy, onAnswer } = props;
  const [isPicking, setIsPicking] = useState(answer?.kind === 'pick');
  const [isWriting, setIsWriting] = useState(answer?.kind === 'other');
  const hasSeveral = question.items.length > 1;
  const heading = useRef<HTMLHeadingElement>(null);
  useEffect(() => {
    // The button that had the focus disappeared with the question before this one.
    if (document.activeElement === document.body) heading.current?.focus();
  }, []);

  if (busy) {
    return (
      <div className="grid place-items-center py-12">
        <LoadingLine>Die KI setzt deine Wünsche um …</LoadingLine>
      </div>
    );
  }

  const choice = (label: string, isChosen: boolean, onClick: () => void) => (
    <Button variant={isChosen ? 'soft' : 'plain'} aria-pressed={isChosen} onClick={onClick}>
      {label}
    </Button>
  );

  return (
    <div className="grid grid-cols-1 gap-4">
      <QuestionCounter index={index} count={count} />
      <h3 ref={heading} tabIndex={-1} className="head text-xl outline-none">
        {question.text}
      </h3>
      {!isPicking && <Examples question={question} />}
      <div className="grid grid-cols-3 gap-2">
        {choice(hasSeveral ? 'Alle' : 'Ja', answer?.kind === 'yes', () =>
          onAnswer({ kind: 'yes' }),
        )}
        {choice(hasSeveral ? 'Keine' : 'Nein', answer?.kind === 'no', () =>
          onAnswer({ kind: 'no' }),
        )}
        {choice('Sonstiges', isWriting, () => setIsWriting(!isWriting))}
      </div>
      {isWriting && <FreeAnswer answer={answer} onAnswer={onAnswer} />}
      {isPicking && <ItemChoice items={question.items} answer={answer} onAnswer={onAnswer} />}
      {hasSeveral && !isPicking && (
        <Button variant="text" size="sm" onClick={() => setIsPicking(true)}>
          Einzeln auswählen
        </Button>
      )}
    </div>
  );
}

function QuestionCounter({ index, count }: { index: number; count: number }) {
  return (
    <div className="flex items-center gap-1.5">
      {[...Array(count).keys()].map((segment) => (
        <i
          key={segment}
          className={`h-1.5 flex-1 rounded-full ${segment <= index ? 'bg-accent-mark' : 'bg-well-strong'}`}
        />
      ))}
      <span className="small num ml-2">
        {index + 1} / {count}
      </span>
    </div>
  );
}

function Examples({ question: { examples, items } }: { question: FollowUpQuestion }) {
  const hidden = items.length - examples.length;
  return (
    <ul className="well grid gap-1.5 px-4 py-3">
      {[...examples.entries()].map(([index, example]) => (
        <li key={index} className="line-clamp-2">
          {example}
        </li>
      ))}
      {hidden > 0 && <li className="small">und {hidden} weitere</li>}
    </ul>
  );
}

function ItemChoice({ items, answer, onAnswer }: AnswerProps & { items: string[] }) {
  const all = [...items.keys()];
  const [picked, setPicked] = useState(answer?.kind === 'pick' ? answer.picked : all);
  const hasAll = picked.length === items.length;
  const toggle = (index: number) =>
    setPicked(all.filter((other) => picked.includes(other) !== (other === index)));

  return (
    <div className="grid gap-2">
      <div className="flex items-center justify-between">
        <span className="small">
          {picked.length} von {items.length} ausgewählt
        </span>
        <Button variant="text" size="sm" onClick={() => setPicked(hasAll ? [] : all)}>
          {hasAll ? 'Keine' : 'Alle'}
        </Button>
      </div>
      <div className="rows well max-h-64 overflow-y-auto px-4">
        {all.map((index) => (
          <button
            key={index}
            type="button"
            className="row min-h-11"
            aria-pressed={picked.includes(index)}
            onClick={() => toggle(index)}
          >
            <span className="tick">
              <Check aria-hidden="true" />
            </span>
            <span className="grow">{items[index]}</span>
          </button>
        ))}
      </div>
      <Button
        variant="primary"
        disabled={picked.length === 0}
        onClick={() => onAnswer({ kind: 'pick', picked })}
      >
        {picked.length} übernehmen
      </Button>
    </div>
  );
}

function FreeAnswer({ answer, onAnswer }: AnswerProps) {
  const [text, setText] = useState(answer?.kind === 'other' ? answer.text : '');
  return (
    <>
      <TextAreaField
        label="Deine Antwort"
        hint="Setzt die KI um – nutzt etwas von deinem KI-Kontingent."
        autoFocus
        placeholder="z. B. „Nur die Verben“ oder „Beispielsätze ja, aber kürzen“"
        value={text}
        onChange={setText}
      />
      <Button
        variant="primary"
        disabled={!text.trim()}
        onClick={() => onAnswer({ kind: 'other', text: text.trim() })}
      >
        Weiter
      </Button>
    </>
  );
}
