/*
 * Runs one pass over the cards and asks each as a multiple-choice question. The pass hook supplies
 * the current card, its index and the tallies; the question reports its verdict through `count`
 * and asks for the next card through `next`. Prompt and question are keyed by the index, so no
 * pick carries over to the next card.
 */
import { PromptCard } from '../card/CardFace.tsx';
import { resolveCardSides } from '../card/cardSides.ts';
import { ChoiceQuestion } from './ChoiceQuestion.tsx';
import { KeyHint } from './KeyHint.tsx';
import type { ModeProps } from './modeProps.ts';
import { CardProgress, RunHeader } from './RunHeader.tsx';
import { useOnePass } from './useOnePass.ts';

const PAUSE_MS = 1100;

export function ChoiceMode(props: ModeProps) {
  // `count` can run twice for one card: with 'wrong', then with 'correct' after an overrule.
  const { index, card, counts, count, next } = useOnePass(props);
  return (
    <div className="study-run">
      <RunHeader onClose={props.onClose}>
        <CardProgress index={index} total={props.cards.length} />
      </RunHeader>
      <PromptCard key={`card ${index}`} takesFocus sides={resolveCardSides(card, props.asking)} />
      <ChoiceQuestion
        key={index}
        {...props}
        card={card}
        pauseMs={PAUSE_MS}
        onAnswer={count}
        onNext={next}
      />
      <p className="study-tally">
        <b className="good">{counts.correct} richtig</b> ·{' '}
        <b className="bad">{counts.wrong} falsch</b>
      </p>
      <KeyHint>A–D oder 1–4 wählt</KeyHint>
    </div>
  );
}
