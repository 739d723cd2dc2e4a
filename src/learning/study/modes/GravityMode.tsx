/*
 * Switches between the running meteor game and its game-over screen, with `result` as the switch.
 * While it is null, the game is mounted; `endGame` then takes the final score, updates the high
 * score in device storage and sets the result. A restart sets it back to null, which mounts a new
 * game.
 */
import './meteor.css';
import { Flame, RotateCcw, Sparkles, Trophy } from 'lucide-react';
import { useState } from 'react';
import { readStored, writeStored } from '#/data/device/deviceStorage.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { ConfettiBurst } from '#/shell/kit/ConfettiBurst.tsx';
import { shuffleList } from '../card/chance.ts';
import { MeteorGame } from './MeteorGame.tsx';
import type { ModeProps } from './modeProps.ts';
import { useDelayedFocus } from './useDelayedFocus.ts';

const METEOR_HIGHSCORE_KEY = 'merkheft-meteor-highscore';

interface GameResult {
  score: number;
  /** The high score before this game. */
  best: number;
}

/** The typing game. It has a game-over screen of its own in place of the session's end screen. */
export function GravityMode(props: ModeProps) {
  // Shuffled once per mount, so a restart plays the cards in the same order.
  const [order] = useState(() => shuffleList(props.cards));
  const [result, setResult] = useState<GameResult | null>(null);

  function endGame(score: number) {
    // `Number` gives NaN for text that is not a number, and `|| 0` turns that into 0, so the
    // comparison below has a number to work with.
    const best = Number(readStored(METEOR_HIGHSCORE_KEY)) || 0;
    // `best` keeps the old value even when the new score replaces it in storage, because the
    // game-over screen compares the two.
    if (score > best) writeStored(METEOR_HIGHSCORE_KEY, String(score));
    setResult({ score, best });
  }

  if (!result) return <MeteorGame {...props} order={order} onOver={endGame} />;
  return <GameOver {...result} onRestart={() => setResult(null)} onClose={props.onClose} />;
}

function GameOver({
  score,
  best,
  onRestart,
  onClose,
}: GameResult & { onRestart: () => void; onClose: () => void }) {
  // With an old best of 40, scores of 40 and 55 pass and 39 does not. The first test keeps out a
  // game without points, which would otherwise pass while the best is still 0.
  const isRecord = score > 0 && score >= best;
  return (
    <div className="study-run study-message">
      <ConfettiBurst trigger={isRecord} />
      <span className="study-emblem tone" style={{ '--tone': 'var(--hue-orange)' }}>
        <Flame aria-hidden="true" />
      </span>
      <h3>Game Over</h3>
      <b className="big num text-6xl">
        <span className="marker">{score}</span>
      </b>
      <p>
        <Trophy size={15} aria-hidden="true" /> Rekord: {Math.max(score, best)}
      </p>
      {isRecord && (
        <Badge tone="var(--hue-amber)" icon={<Sparkles aria-hidden="true" />}>
          Neuer Rekord!
        </Badge>
      )}
      <div className="study-buttons" ref={useDelayedFocus()}>
        <Button
          size="lg"
          variant="primary"
          icon={<RotateCcw aria-hidden="true" />}
          onClick={onRestart}
        >
          Nochmal
        </Button>
        <Button size="lg" onClick={onClose}>
          Beenden
        </Button>
      </div>
    </div>
  );
}
