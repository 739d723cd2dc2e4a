import { PromptCard } from '../card/CardFace.tsx';
import { resolveCardSides } from '../card/cardSides.ts';
import type { ModeProps } from './modeProps.ts';
import { CardProgress, RunHeader } from './RunHeader.tsx';
import { TypedQuestion } from './TypedQuestion.tsx';
import { useOnePass } from './useOnePass.ts';

export function WriteMode(props: ModeProps) {
  const { index, card, counts, count, next } = useOnePass(props);
  return (
    <div className="study-run">
      <RunHeader onClose={props.onClose}>
        <CardProgress index={index} total={props.cards.length} />
      </RunHeader>
      <PromptCard key={`card ${index}`} sides={resolveCardSides(card, props.asking)} />
      <TypedQuestion key={index} {...props} card={card} onAnswer={count} onNext={next} />
      <p className="study-tally">
        <b className="good">{counts.correct} gewusst</b> ·{' '}
        <b className="warn">{counts.partial} fast</b> ·{' '}
        <b className="bad">{counts.wrong} daneben</b>
      </p>
    </div>
  );
}
