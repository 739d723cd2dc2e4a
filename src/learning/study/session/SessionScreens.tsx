/*
 * Draws the screens that a study session shows when no card is being asked: the choice of a mode,
 * the wait for an AI test and the end of a run. The session picks one of them by its phase and
 * passes callbacks, so starting, restarting and closing are decided outside. Apart from the text
 * that advances while the test is written, nothing here keeps state. The end screen takes the
 * result of a finished run and turns its counts into three figures and its due times into one
 * sentence.
 */
import { PartyPopper, RotateCcw, Sparkles, Sprout, Trophy } from 'lucide-react';
import { useState } from 'react';
import { countOf } from '#/data/base/german.ts';
import { dueTimeText } from '#/data/decks/leitner.ts';
import { useDelay } from '#/shell/hooks/useDelay.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { ConfettiBurst } from '#/shell/kit/ConfettiBurst.tsx';
import { classNames } from '#/shell/kit/classNames.ts';
import { LoadingLine } from '#/shell/kit/LoadingLine.tsx';
import { useDelayedFocus } from '../modes/useDelayedFocus.ts';
import { StudyModePicker, type StudyModePickerProps } from '../options/StudyModePicker.tsx';
import type { RunResult } from './sessionReviews.ts';

const TEST_GEN_STEPS = [
  'Karten werden gelesen …',
  'Fragen werden entworfen …',
  'Prüfung wird zusammengestellt …',
];
const TEST_GEN_STEP_MS = 1300;

/** On how many days the end screen names the cards that return. */
const SHOWN_RETURNS = 4;

export function StudySessionConfig(picker: StudyModePickerProps) {
  return (
    <div className="study-run">
      <div className="text-center">
        <h3 className="font-bold text-2xl">
          Wie willst du <span className="marker">lernen?</span>
        </h3>
        <p className="mt-1 text-second">
          {countOf(picker.cardCount, 'Karte wartet', 'Karten warten')} auf dich.
        </p>
      </div>
      <Card>
        <StudyModePicker {...picker} />
      </Card>
    </div>
  );
}

export function TestGenerationScreen() {
  const [step, setStep] = useState(0);
  // The first argument is 0, then 1, and false once the last text shows. So the step stops at 2,
  // the texts do not start over, and the index stays within the list however long the AI takes.
  useDelay(step < TEST_GEN_STEPS.length - 1 && step, TEST_GEN_STEP_MS, () => setStep(step + 1));

  return (
    <div className="study-run study-message">
      <span className="study-emblem animate-pulse">
        <Sparkles aria-hidden="true" />
      </span>
      <h3>Die KI erstellt deine Prüfung …</h3>
      <LoadingLine>{TEST_GEN_STEPS[step]}</LoadingLine>
    </div>
  );
}

interface StudyDoneScreenProps {
  deckName: string;
  result: RunResult;
  /**
   * False when a visitor tries a shared deck. The boxes do not change then, so the sentence about
   * returning cards is left out.
   */
  isSaved: boolean;
  isSuccess: boolean;
  onRestart: () => void;
  onClose: () => void;
}

export function StudyDoneScreen(props: StudyDoneScreenProps) {
  const { deckName, result, isSaved, isSuccess, onRestart, onClose } = props;
  // The same flag picks the emblem, the confetti and the headline, so they cannot contradict each
  // other.
  const Emblem = isSuccess ? Trophy : Sprout;
  return (
    <div className="study-run study-message">
      <ConfettiBurst trigger={isSuccess} />
      <span className="study-emblem">
        <Emblem aria-hidden="true" />
      </span>
      <h3>
        {isSuccess && <PartyPopper aria-hidden="true" />}{' '}
        <span className="marker">{isSuccess ? 'Geschafft!' : 'Dranbleiben lohnt sich'}</span>
      </h3>
      <p>Du hast „{deckName}“ gelernt.</p>
      <Counts {...result.counts} />
      {isSaved && result.returns.length > 0 && (
        <p className="text-balance">{returnText(result.returns)}</p>
      )}
      <div className="study-buttons" ref={useDelayedFocus()}>
        <Button size="lg" icon={<RotateCcw aria-hidden="true" />} onClick={onRestart}>
          Nochmal lernen
        </Button>
        <Button size="lg" variant="primary" onClick={onClose}>
          Beenden
        </Button>
      </div>
    </div>
  );
}

function Counts({ correct, partial, wrong }: RunResult['counts']) {
  return (
    <ul className="my-3 grid w-full max-w-96 grid-cols-3 gap-2">
      <Count count={correct} label="gewusst" className="good" />
      <Count count={partial} label="fast" className="warn" />
      <Count count={wrong} label="noch nicht" className="bad" />
    </ul>
  );
}

/**
 * A count of 0 gets no colour, so a run without mistakes shows no red figure.
 */
function Count({ count, label, className }: { count: number; label: string; className: string }) {
  return (
    <li>
      <b className={classNames('big num block', count > 0 && className)}>{count}</b> {label}
    </li>
  );
}

/** Such as "Wieder dran: 2 Karten sofort · 5 morgen ab 17:15 Uhr". */
function returnText(returns: RunResult['returns']): string {
  // The groups must arrive with the earliest first, because whatever follows the fourth is summed
  // up as "später". Groups of 1, 2, 1, 1, 1 and 1 cards give four parts and "2 später".
  const parts = returns.slice(0, SHOWN_RETURNS).map(({ dueAt, cardCount }, index) => {
    // The noun stands in the first part alone: "1 Karte sofort · 1 in 7 Tagen".
    const cards = index === 0 ? countOf(cardCount, 'Karte', 'Karten') : cardCount;
    return `${cards} ${dueAt ? dueTimeText(dueAt) : 'sofort'}`;
  });
  // Adds up cards, not groups. With four groups or fewer the sum is 0 and no part is added.
  const laterCount = returns
    .slice(SHOWN_RETURNS)
    .reduce((sum, { cardCount }) => sum + cardCount, 0);
  if (laterCount > 0) parts.push(`${laterCount} später`);
  return `Wieder dran: ${parts.join(' · ')}`;
}
