/*
 * Draws the meteor game around the state that `useMeteorGame` keeps, such as the score, the lives,
 * the typed text and the current card. Each turn mounts a falling card; after a miss, the solution
 * takes its place until the pupil goes on. One form serves both phases, and its button changes
 * from checking to continuing. The fall is only drawn here: its length comes from the hook, and no
 * landing is reported back.
 */
import { ArrowRight, Flame, Heart } from 'lucide-react';
import { type FormEvent, useLayoutEffect, useRef } from 'react';
import type { Flashcard } from '#/data/model/records.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { AnswerInput } from '../card/AnswerInput.tsx';
import { PronunciationLine } from '../card/CardFace.tsx';
import type { CardSides } from '../card/cardSides.ts';
import { sideLanguage } from '../speech/sideLanguage.ts';
import type { ModeProps } from './modeProps.ts';
import { RunHeader } from './RunHeader.tsx';
import { METEOR_LIVES, useMeteorGame } from './useMeteorGame.ts';

/**
 * Numbered from 1, so a heart is lost when its number is above the lives left: with 2 lives,
 * hearts 1 and 2 stay and heart 3 counts as lost.
 */
const HEARTS = Array.from({ length: METEOR_LIVES }, (_, index) => index + 1);

interface MeteorGameProps extends ModeProps {
  order: Flashcard[];
  onOver: (score: number) => void;
}

export function MeteorGame({ order, onOver, ...mode }: MeteorGameProps) {
  // The state of a game lives in this hook, so a new game needs a new mount. GravityMode gets one
  // by showing the game-over screen in between.
  const game = useMeteorGame(order, mode, onOver);
  const field = useRef<HTMLInputElement>(null);

  function submit(event: FormEvent) {
    // Without this, the browser would send the form itself and reload the page.
    event.preventDefault();
    game.submit();
    // A tap on the button can take the focus from the field. Giving it back within the same event
    // lets the pupil type on at once.
    field.current?.focus();
  }

  return (
    <div className="study-run">
      <RunHeader onClose={mode.onClose}>
        <Badge variant="solid">{game.score} Pkt</Badge>
        <Badge>Level {game.level}</Badge>
        <span className="meteor-lives" role="img" aria-label={`${game.lives} Leben`}>
          {HEARTS.map((heart) => (
            <Heart key={heart} data-lost={heart > game.lives} />
          ))}
        </span>
      </RunHeader>
      <div className="meteor-field" role="status">
        {game.hits > 0 && <i key={`hit ${game.hits}`} className="meteor-flash" />}
        {game.isRevealed ? (
          <MissedCard sides={game.sides} />
        ) : (
          <Meteor key={game.turn} sides={game.sides} fallMs={game.fallMs} />
        )}
      </div>
      {/* The field is never disabled: a phone would close its keyboard with every miss. */}
      <form className="flex gap-2" onSubmit={submit}>
        <AnswerInput
          ref={field}
          autoFocus
          aria-label="Deine Antwort"
          aria-disabled={game.isRevealed}
          lang={sideLanguage(game.sides.answerLabel)}
          placeholder="Antwort tippen & Enter …"
          enterKeyHint="send"
          value={game.typed}
          onChange={game.type}
        />
        <Button
          type="submit"
          variant="primary"
          className="min-w-14 flex-none"
          icon={<ArrowRight />}
          aria-label={game.isRevealed ? undefined : 'Prüfen'}
          disabled={game.isRevealed && !game.canGoOn}
        >
          {game.isRevealed ? 'Weiter' : undefined}
        </Button>
      </form>
      <p className="study-tally">Tippe die Antwort, bevor die Karte unten einschlägt!</p>
    </div>
  );
}

/**
 * Keyed by the turn, so each card gets a new element and falls from the top, even when `fallMs` is
 * the same as in the turn before.
 */
function Meteor({ sides, fallMs }: { sides: CardSides; fallMs: number }) {
  const falling = useRef<HTMLDivElement>(null);

  // Not in the style sheet, where reduced motion would skip the fall, which shows the time left.
  useLayoutEffect(() => {
    // Without an easing the fall is linear, so the height shows the time left: at half of `fallMs`
    // the card is halfway down. The percentage refers to the element's own height, and `forwards`
    // holds the card at the end position instead of letting it jump back up.
    const fall = falling.current?.animate(
      { translate: ['0 -10px', '0 100%'] },
      { duration: fallMs, fill: 'forwards' },
    );
    // Stops the old fall when `fallMs` changes or the card goes, so two animations never run on
    // one element.
    return () => fall?.cancel();
  }, [fallMs]);

  return (
    <div ref={falling} className="meteor-fall">
      <div className="meteor-card tone">
        <span className="caps flex items-center justify-center gap-[4px] text-tone-text">
          <Flame size={14} aria-hidden="true" /> {sides.promptLabel}
        </span>
        <b lang={sideLanguage(sides.promptLabel)}>{sides.prompt}</b>
      </div>
    </div>
  );
}

/**
 * Takes the place of the meteor, so it is mounted afresh for each miss and brings a new flash
 * element with it. The flash for a hit gets the same effect from its key, which contains the
 * number of hits.
 */
function MissedCard({ sides }: { sides: CardSides }) {
  return (
    <>
      <i className="meteor-flash" data-miss="" />
      <div className="meteor-miss">
        <span className="caps">{sides.promptLabel}</span>
        <p className="mb-2 font-semibold" lang={sideLanguage(sides.promptLabel)}>
          {sides.prompt}
        </p>
        <span className="caps">Richtige Antwort</span>
        <b lang={sideLanguage(sides.answerLabel)}>{sides.answer}</b>
        <PronunciationLine pron={sides.pron} />
      </div>
    </>
  );
}
