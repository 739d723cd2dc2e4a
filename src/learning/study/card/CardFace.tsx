import './card.css';
import { type ReactNode, useEffect, useRef } from 'react';
import { classNames } from '#/shell/kit/classNames.ts';
import type { Pronunciation } from '../answers/pronunciation.ts';
import { ReadAloudButton } from '../speech/ReadAloudButton.tsx';
import { sideLanguage } from '../speech/sideLanguage.ts';
import type { CardSides } from './cardSides.ts';

/** Texts of at least these lengths have a smaller font. */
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
  /** Focuses the side when it appears, so that a screen reader reads it and Tab goes on from it. */
  takesFocus?: boolean;
}

/** One side of a ruled index card. */
export function CardFace({ label, text, badge, children, hint, ...props }: CardFaceProps) {
  const { isTurnedAway, takesFocus } = props;
  const line = useRef<HTMLParagraphElement>(null);
  useEffect(() => {
    if (takesFocus) line.current?.focus({ preventScroll: true });
  }, [takesFocus]);

  return (
    <div className="card-face" inert={isTurnedAway} aria-hidden={isTurnedAway}>
      <div className="card-face-head">
        {badge}
        <span className={classNames('caps cut last:pr-1', badge ? 'ml-auto' : null)}>{label}</span>
        <ReadAloudButton text={text} label={label} />
      </div>
      <div className="card-face-body" data-length={lengthOf(text)}>
        <div className="card-face-lines">
          <p ref={line} className="card-face-text" lang={sideLanguage(label)} tabIndex={-1}>
            {text}
          </p>
          {children}
        </div>
      </div>
      {hint && <p className="small card-face-hint">{hint}</p>}
    </div>
  );
}

/** The question on top of the pile. Give each its own `key`, so that it moves in and gets focus. */
export function PromptCard({ sides, takesFocus }: { sides: CardSides; takesFocus?: boolean }) {
  return (
    <div className="card-pile tone">
      <div className="card-top">
        <CardFace label={sides.promptLabel} text={sides.prompt} takesFocus={takesFocus} />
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
