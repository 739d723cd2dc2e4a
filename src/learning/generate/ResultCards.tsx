/*
 * Lists the generated cards and turns one row at a time into an editor. The cards belong to the
 * parent: an edit or a removal builds a new array and passes it to onChange, and the change
 * becomes visible when the parent renders with the new deck. The component itself remembers just
 * which position is open.
 */
import './generate.css';
import { Check, Trash2 } from 'lucide-react';
import { useState } from 'react';
import type { DeckFile, DeckFileCard } from '#/data/decks/deckFile.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { growWithText } from '#/shell/kit/growWithText.ts';
import { TextAreaField } from '#/shell/kit/TextField.tsx';
import { sideLanguage } from '../study/speech/sideLanguage.ts';

interface ResultCardsProps {
  deck: DeckFile;
  /** True while the AI rewrites the cards or the app saves them: a change would be lost. */
  isLocked: boolean;
  /**
   * Receives the complete new list; the array in deck is not modified.
   */
  onChange: (cards: DeckFileCard[]) => void;
}

/** The generated cards; a tap opens one of them for editing. */
export function ResultCards({ deck, isLocked, onChange }: ResultCardsProps) {
  const { cards } = deck;
  // A position in cards, not an identity, so it has to be reset whenever a removal shifts the
  // cards.
  const [openIndex, setOpenIndex] = useState<number | null>(null);
  // Closes the editor as soon as the lock starts. React allows setting a component's own state
  // while rendering, and the null check keeps this from repeating forever.
  if (isLocked && openIndex !== null) setOpenIndex(null);

  // The editor closes first, because the index would otherwise point to the next card: if index 1
  // of A, B, C is removed, C moves to index 1 and would open.
  function remove(index: number) {
    setOpenIndex(null);
    onChange(cards.toSpliced(index, 1));
  }

  if (cards.length === 0) {
    return (
      <p className="well small p-4 text-center">
        Keine Karten übrig. Scann neu oder lass die KI welche ergänzen.
      </p>
    );
  }
  // A disabled fieldset disables the buttons and text fields inside it, so rows need no lock of
  // their own. The index serves as key, which keeps the open editor mounted while its text changes
  // and so preserves the focus. A patch such as { back: 'to go' } is merged into the card at that
  // index, and the other cards are carried over.
  return (
    <fieldset className="min-w-0 disabled:opacity-60" disabled={isLocked}>
      <ul className="rows border-line border-y">
        {[...cards.entries()].map(([index, card]) => (
          <li key={index}>
            {index === openIndex ? (
              <AiCardsCardEditor
                deck={deck}
                card={card}
                onChange={(patch) => onChange(cards.with(index, { ...card, ...patch }))}
                onRemove={() => remove(index)}
                onClose={() => setOpenIndex(null)}
              />
            ) : (
              <CardRow
                deck={deck}
                card={card}
                onOpen={() => setOpenIndex(index)}
                onRemove={() => remove(index)}
              />
            )}
          </li>
        ))}
      </ul>
    </fieldset>
  );
}

/**
 * The lang attributes come from the deck's side labels, so that browsers and screen readers can
 * treat each side in its own language.
 */
function CardRow(
  props: Pick<CardEditorProps, 'deck' | 'card' | 'onRemove'> & { onOpen: () => void },
) {
  const { front, back, note } = props.card;
  return (
    <div className="flex items-center gap-2">
      <button type="button" className="ai-cards-pair grow" onClick={props.onOpen}>
        <b lang={sideLanguage(props.deck.frontLabel)}>{front}</b>
        <span lang={sideLanguage(props.deck.backLabel)}>{back}</span>
        {note && <i className="small col-span-2 line-clamp-2">{note}</i>}
      </button>
      <Button
        size="sm"
        className="bg-transparent text-muted"
        icon={<Trash2 />}
        aria-label={`„${front}“ entfernen`}
        onClick={props.onRemove}
      />
    </div>
  );
}

interface CardEditorProps {
  deck: DeckFile;
  card: DeckFileCard;
  /**
   * Carries just the field that changed; the list merges it into the card.
   */
  onChange: (patch: Partial<DeckFileCard>) => void;
  onRemove: () => void;
  onClose: () => void;
}

/**
 * There is no draft: each keystroke goes straight up through onChange, so "Fertig" merely closes
 * the editor and nothing can be cancelled. An emptied note is stored as undefined, and the field
 * shows undefined as empty text, which keeps it a controlled input.
 */
function AiCardsCardEditor({ deck, card, onChange, onRemove, onClose }: CardEditorProps) {
  return (
    <div className="well my-2 grid gap-3 p-3">
      <TextAreaField
        label={deck.frontLabel || 'Vorderseite'}
        ref={growWithText}
        className="field-sizing-content min-h-12"
        autoFocus
        lang={sideLanguage(deck.frontLabel)}
        value={card.front}
        onChange={(front) => onChange({ front })}
      />
      <TextAreaField
        label={deck.backLabel || 'Rückseite'}
        ref={growWithText}
        className="field-sizing-content min-h-12"
        lang={sideLanguage(deck.backLabel)}
        value={card.back}
        onChange={(back) => onChange({ back })}
      />
      <TextAreaField
        label={
          <>
            Zusatz <span className="font-normal text-muted">(Beispielsatz, Hinweis)</span>
          </>
        }
        ref={growWithText}
        className="field-sizing-content min-h-12"
        value={card.note ?? ''}
        onChange={(note) => onChange({ note: note || undefined })}
      />
      <div className="flex justify-between gap-2">
        <Button size="sm" variant="danger-soft" icon={<Trash2 />} onClick={onRemove}>
          Entfernen
        </Button>
        <Button size="sm" variant="soft" icon={<Check />} onClick={onClose}>
          Fertig
        </Button>
      </div>
    </div>
  );
}
