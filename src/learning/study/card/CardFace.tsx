import './card.css';
import type { ReactNode } from 'react';
import type { Pronunciation } from '../answers/pronunciation.ts';
import { ReadAloudButton } from '../speech/ReadAloudButton.tsx';
import type { CardSides } from './cardSides.ts';

/** From these lengths on, a text is set smaller. */
const MEDIUM_TEXT_LENGTH = 36;
const LONG_TEXT_LENGTH = 110;

interface CardFaceProps {
  label: string;
  text: string;
  /** In the top left corner. */
  badge?: ReactNode;
  /** Further lines under the text. */
  children?: ReactNode;
  /** At the bottom edge. */
  hint?: string;
  isTurnedAway?: boolean;
}

/** One side of a ruled index card. */
export function CardFace({ label, text, badge, children, hint, isTurnedAway }: CardFaceProps) {
  return (
    <div className="card-face" inert={isTurnedAway} aria-hidden={isTurnedAway}>
      <div className="card-face-head">
        {badge}
        <span className="caps cut">{label}</span>
        <ReadAloudButton text={text} label={label} />
      </div>
      <div className="card-face-body" data-length={lengthOf(text)}>
        <div className="card-face-lines">
          <p className="card-face-text">{text}</p>
          {children}
        </div>
      </div>
      {hint && <p className="small card-face-hint">{hint}</p>}
    </div>
  );
}

/** The question on top of the pile. */
export function PromptCard({ sides }: { sides: CardSides }) {
  return (
    <div className="card-pile tone">
      <div className="card-top" key={sides.prompt}>
        <CardFace label={sides.promptLabel} text={sides.prompt} />
      </div>
    </div>
  );
}

export function PronunciationLine({ pron }: { pron?: Pronunciation }) {
  if (!pron) return null;
  return (
    <p className="card-aside">
      {pron.word} {pron.ipa}
    </p>
  );
}

export function CardNoteLine({ note }: { note?: string }) {
  return note ? <p className="card-aside italic">{note}</p> : null;
}

function lengthOf(text: string): 'short' | 'medium' | 'long' {
  if (text.length >= LONG_TEXT_LENGTH) return 'long';
  return text.length >= MEDIUM_TEXT_LENGTH ? 'medium' : 'short';
}
