/*
 * Shows the pile of flip cards with the controls for turning and rating them. The queue hook holds
 * all the state, such as the cards shown, the position and the counts, and this component keeps
 * none of its own. Keys, buttons and card gestures all end in the hook's `turn`, `rate` and
 * `goBack`. The rating buttons are enabled only once the answer is revealed.
 */
import './flip.css';
import { Check, EqualApproximately, RefreshCw, RotateCcw, Undo2 } from 'lucide-react';
import { Button } from '#/shell/kit/Button.tsx';
import { FlipCard } from './FlipCard.tsx';
import { KeyHint } from './KeyHint.tsx';
import type { ModeProps } from './modeProps.ts';
import { OUTCOME_TONES } from './outcomes.ts';
import { CardProgress, RunHeader } from './RunHeader.tsx';
import { useFlipQueue } from './useFlipQueue.ts';
import { useStudyKeys } from './useStudyKeys.ts';

/**
 * The order sets the row of buttons and also the number keys, as index + 1: 1 is 'wrong', 2 is
 * 'partial', 3 is 'correct'. Reordering the entries would change the shortcuts too.
 */
const RATINGS = [
  { outcome: 'wrong', label: 'Nochmal', Icon: RotateCcw },
  { outcome: 'partial', label: 'Fast', Icon: EqualApproximately },
  { outcome: 'correct', label: 'Gewusst', Icon: Check },
] as const;

/** The pupil turns the card and rates their own answer. */
export function FlipMode(props: ModeProps) {
  // An entry in `shown` with `leavesAs` set is a card flying off. The entry's own `key` lets React
  // keep that element, and so its movement, while the pile changes around it.
  const { shown, position, total, counts, isRevealed, turn, rate, goBack } = useFlipQueue(props);
  useStudyKeys({
    ' ': turn,
    enter: turn,
    arrowup: turn,
    backspace: goBack,
    // Left and right match the swipe directions named in the tally line. These three keys are
    // written out by hand, so they do not follow a change in `RATINGS`.
    arrowleft: () => rate('wrong'),
    arrowdown: () => rate('partial'),
    arrowright: () => rate('correct'),
    ...Object.fromEntries(RATINGS.map(({ outcome }, index) => [index + 1, () => rate(outcome)])),
  });

  return (
    <div className="study-run">
      <RunHeader onClose={props.onClose}>
        <CardProgress index={position} total={total} />
      </RunHeader>
      <div className="card-pile flip-pile tone">
        {shown.map(({ key, card, leavesAs }) => (
          <FlipCard
            key={key}
            {...{ card, leavesAs, isRevealed }}
            asking={props.asking}
            onTurn={turn}
            onSwipe={rate}
          />
        ))}
      </div>
      <div className="flip-ratings">
        {RATINGS.map(({ outcome, label, Icon }) => (
          <button
            key={outcome}
            type="button"
            className="tone"
            style={{ '--tone': OUTCOME_TONES[outcome] }}
            disabled={!isRevealed}
            onClick={() => rate(outcome)}
          >
            <i>
              <Icon size={26} strokeWidth={2.4} aria-hidden="true" />
            </i>
            {label}
          </button>
        ))}
      </div>
      <div className="flex justify-center gap-2">
        <Button icon={<Undo2 aria-hidden="true" />} disabled={position === 0} onClick={goBack}>
          Zurück
        </Button>
        <Button icon={<RefreshCw aria-hidden="true" />} onClick={turn}>
          Drehen
        </Button>
      </div>
      <p className="study-tally">
        {isRevealed
          ? 'Links wischen = nochmal · rechts = gewusst'
          : 'Erst aufdecken, dann bewerten'}
        <br />
        <b className="good">{counts.correct} gewusst</b> ·{' '}
        <b className="warn">{counts.partial} fast</b> ·{' '}
        <b className="bad">{counts.wrong} nochmal</b>
      </p>
      <KeyHint>Leertaste dreht · 1, 2, 3 oder ← ↓ → bewertet</KeyHint>
    </div>
  );
}
