/*
 * Takes every card from recognising to typing and shows how far the pupil has come. `progress`
 * holds one level per card and the index of the current card, whose level decides which question
 * component appears. That component hands its outcome to `moveOn`, which gets the next progress
 * from `advanceLearning` or ends the run.
 */
import { useState } from 'react';
import type { ReviewOutcome } from '#/data/decks/leitner.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { ProgressBar } from '#/shell/kit/ProgressBar.tsx';
import { PromptCard } from '../card/CardFace.tsx';
import { resolveCardSides } from '../card/cardSides.ts';
import { shuffleList } from '../card/chance.ts';
import { ChoiceQuestion } from './ChoiceQuestion.tsx';
import { advanceLearning, type LearnProgress, MASTERED, NEW, RECOGNISED } from './learnLevels.ts';
import type { ModeProps } from './modeProps.ts';
import { RunHeader } from './RunHeader.tsx';
import { TypedQuestion } from './TypedQuestion.tsx';

const PAUSE_MS = 1050;

/** For each card, the pupil first picks the answer among options, then types it. */
export function LearnMode(props: ModeProps) {
  // Must stay the same for the whole run, because `levels[i]` in the progress belongs to
  // `order[i]`.
  const [order] = useState(() => shuffleList(props.cards));
  const [progress, setProgress] = useState<LearnProgress>(() => ({
    levels: order.map(() => NEW),
    index: 0,
  }));
  // Counts the questions asked and serves as their key. The index would not do: if the same card
  // came up twice in a row, the question would keep its old answer.
  const [turn, setTurn] = useState(0);

  const card = order[progress.index];
  const isTyping = progress.levels[progress.index] === RECOGNISED;
  // `>=` counts the mastered cards as well. Of 10 cards, 4 at RECOGNISED and 2 at MASTERED give 6
  // here and 2 below, so the two overlaid bars stand at 60 and 20 percent.
  const recognised = progress.levels.filter((level) => level >= RECOGNISED).length;
  const mastered = progress.levels.filter((level) => level === MASTERED).length;

  function moveOn(outcome: ReviewOutcome) {
    const next = advanceLearning(progress, outcome);
    // Without a next progress the run is over, and the state stays as it is while the parent takes
    // over.
    if (!next) return props.onDone();
    setProgress(next);
    setTurn(turn + 1);
  }

  return (
    <div className="study-run">
      <div>
        <RunHeader onClose={props.onClose}>
          <span className="grid flex-1 *:[grid-area:1/1]">
            <ProgressBar
              percent={(recognised / order.length) * 100}
              label="Erkannt"
              className="*:opacity-40"
            />
            <ProgressBar
              percent={(mastered / order.length) * 100}
              label="Geschrieben"
              className="bg-transparent"
            />
          </span>
        </RunHeader>
        <div className="small num mt-1.5 flex items-center gap-3">
          <span>
            {recognised}/{order.length} erkannt
          </span>
          <span className="mr-auto">
            {mastered}/{order.length} geschrieben
          </span>
          <Badge>{isTyping ? 'Schreiben' : 'Erkennen'}</Badge>
        </div>
      </div>
      <PromptCard
        key={`card ${turn}`}
        sides={resolveCardSides(card, props.asking)}
        takesFocus={!isTyping}
      />
      {isTyping ? (
        <TypedQuestion key={turn} {...props} card={card} onNext={moveOn} />
      ) : (
        <ChoiceQuestion key={turn} {...props} card={card} pauseMs={PAUSE_MS} onNext={moveOn} />
      )}
    </div>
  );
}
