/*
 * Splits the shuffled cards into rounds and shows each round as a board of buttons to pair up. The
 * outer component keeps only the order and the round number; the state of a round lives in its
 * hook and starts afresh through the key. Once a round is solved, a short pause leads to its
 * `onDone`, which starts the next round or, after the last one, ends the mode.
 */
import './match.css';
import { useEffect, useRef, useState } from 'react';
import { useDelay } from '#/shell/hooks/useDelay.ts';
import { ProgressBar } from '#/shell/kit/ProgressBar.tsx';
import { shuffleList } from '../card/chance.ts';
import { optionLetter } from '../card/choiceOptions.ts';
import { MATCH_ROUND_SIZE, type MatchSide } from './matchRound.ts';
import type { ModeProps } from './modeProps.ts';
import { OUTCOME_TONES } from './outcomes.ts';
import { RunHeader } from './RunHeader.tsx';
import { type MatchItemState, useMatchRound } from './useMatchRound.ts';
import { useStudyKeys } from './useStudyKeys.ts';

const ROUND_PAUSE_MS = 450;

/**
 * Prompts come first in `items` and so in the DOM, which also sets the tab order.
 */
const SIDES: MatchSide[] = ['prompts', 'answers'];

const STATE_TONES: Record<MatchItemState, string> = {
  open: 'var(--theme-primary)',
  selected: 'var(--theme-primary)',
  wrong: OUTCOME_TONES.wrong,
  solved: OUTCOME_TONES.correct,
};

/** Pairs prompts with their answers, five cards a round. */
export function MatchMode(props: ModeProps) {
  const [order] = useState(() => shuffleList(props.cards));
  const [round, setRound] = useState(0);
  // Rounded up, so leftover cards get a round of their own: 12 cards at five a round make 3
  // rounds, the last with 2 cards.
  const roundCount = Math.ceil(order.length / MATCH_ROUND_SIZE);

  return (
    <MatchRound
      key={round}
      {...props}
      cards={order.slice(round * MATCH_ROUND_SIZE, (round + 1) * MATCH_ROUND_SIZE)}
      round={round}
      roundCount={roundCount}
      onDone={round + 1 < roundCount ? () => setRound(round + 1) : props.onDone}
    />
  );
}

function MatchRound({
  round,
  roundCount,
  ...props
}: ModeProps & { round: number; roundCount: number }) {
  const { columns, solvedCount, verdict, stateOf, tap } = useMatchRound(props);
  // The last round may be smaller, so the solved check, the rows and the progress go by this
  // number. In the second of 3 rounds, with 2 of 5 pairs solved, the bar stands at (1 + 2/5) / 3,
  // about 47 percent.
  const size = props.cards.length;
  // Prompts get digits and answers get letters, so no shortcut occurs twice on the board. It is
  // the React key as well.
  const items = SIDES.flatMap((side) =>
    columns[side].map(({ text, language }, place) => ({
      text,
      language,
      shortcut: side === 'prompts' ? String(place + 1) : optionLetter(place),
      state: stateOf(side, place),
      onTap: () => tap(side, place),
    })),
  );
  // The pause leaves the last pair visible as solved before the board is replaced.
  useDelay(solvedCount === size, ROUND_PAUSE_MS, props.onDone);
  // Moves the focus on, because the buttons of a solved pair are disabled and lose it.
  const board = useRef<HTMLDivElement>(null);
  useEffect(() => {
    // Finds the first button that is not solved, in DOM order. This also runs on mount, so a new
    // round starts with the focus on its first prompt. When all pairs are solved, the focus is
    // left alone.
    const next = solvedCount < size && board.current?.querySelector<HTMLElement>('button:enabled');
    if (next) next.focus({ preventScroll: true });
  }, [solvedCount, size]);
  useStudyKeys(Object.fromEntries(items.map((item) => [item.shortcut.toLowerCase(), item.onTap])));

  return (
    <div className="study-run">
      <RunHeader onClose={props.onClose}>
        <ProgressBar
          percent={((round + solvedCount / size) / roundCount) * 100}
          label="Fortschritt"
          className="flex-1"
        />
        <span>
          Runde {round + 1}/{roundCount}
        </span>
      </RunHeader>
      <p className="study-tally cut" role="status">
        {verdict || 'Tippe einen Begriff und seine passende Antwort an.'}
      </p>
      <div ref={board} className="match-board arrives" style={{ '--rows': size }}>
        {items.map(({ text, language, shortcut, state, onTap }) => (
          <button
            key={shortcut}
            type="button"
            className="match-item tone"
            style={{ '--tone': STATE_TONES[state] }}
            data-state={state}
            aria-pressed={state === 'selected'}
            aria-keyshortcuts={shortcut}
            disabled={state === 'solved'}
            onClick={onTap}
          >
            <span className="line-clamp-4" lang={language}>
              {text}
            </span>
          </button>
        ))}
      </div>
    </div>
  );
}
