import './answering.css';
import { Check, X } from 'lucide-react';
import { classNames } from '#/shell/kit/classNames.ts';
import { OUTCOME_TONES } from '../modes/outcomes.ts';

interface OptionButtonProps {
  /** Absent for "Stimmt" and "Stimmt nicht". */
  letter?: string;
  /** The language of the text, unless it is German. */
  language?: string;
  isPicked: boolean;
  isCorrect: boolean;
  /** Marks the right option and a wrong pick, and ignores further taps. */
  isRevealed: boolean;
  onPick: () => void;
  children: string;
}

export function OptionButton(props: OptionButtonProps) {
  const { letter, isPicked, isRevealed } = props;
  const outcome = isRevealed ? outcomeOf(props) : undefined;
  const Mark = outcome && (outcome === 'correct' ? Check : X);

  return (
    <button
      type="button"
      className={classNames('answer-option', outcome && 'tone')}
      style={{ '--tone': outcome && OUTCOME_TONES[outcome] }}
      data-outcome={outcome}
      aria-pressed={isPicked}
      aria-disabled={isRevealed}
      onClick={isRevealed ? undefined : props.onPick}
    >
      {(Mark || letter) && (
        <i>
          {Mark ? (
            <Mark role="img" aria-label={outcome === 'correct' ? 'richtig' : 'falsch'} />
          ) : (
            letter
          )}
        </i>
      )}{' '}
      <span lang={props.language}>{props.children}</span>
    </button>
  );
}

function outcomeOf({ isCorrect, isPicked }: OptionButtonProps): 'correct' | 'wrong' | undefined {
  if (isCorrect) return 'correct';
  return isPicked ? 'wrong' : undefined;
}
