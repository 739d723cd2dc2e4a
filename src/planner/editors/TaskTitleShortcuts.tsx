import { BookOpen, Languages } from 'lucide-react';
import { type RefObject, useState } from 'react';
import { useFormKey } from '#/shell/hooks/useFormKey.ts';
import { Chips } from '#/shell/kit/Chips.tsx';
import { ShortcutSheet, type TitleComposer } from './ShortcutSheet.tsx';

const WORDS = ['Buch', 'AB', 'Heft'];

const COMPOSERS: TitleComposer[] = [
  {
    chipLabel: 'Buch Seite …',
    title: 'Buch · Seite & Aufgabe',
    icon: <BookOpen />,
    fields: [
      { label: 'Seite', placeholder: '42' },
      { label: 'Aufgabe', placeholder: '3' },
    ],
    pattern: 'Buch Seite …/…',
    compose: bookTitle,
  },
  {
    chipLabel: 'Vokabeln …',
    title: 'Vokabeln · Seite & Bereich',
    icon: <Languages />,
    fields: [
      { label: 'Seite', placeholder: '15', isWide: true },
      { label: 'Vokabel von' },
      { label: 'Vokabel bis' },
    ],
    pattern: 'Vokabeln Seite … …->…',
    compose: vocabTitle,
  },
];

interface TaskTitleShortcutsProps {
  value: string;
  onChange: (title: string) => void;
  /** The title field. */
  inputRef: RefObject<HTMLInputElement | null>;
}

/** Buttons that fill in common homework titles. */
export function TaskTitleShortcuts({ value, onChange, inputRef }: TaskTitleShortcutsProps) {
  const [sheet, setSheet] = useState({ open: false, composer: COMPOSERS[0] });
  const sheetKey = useFormKey(sheet.open, undefined);
  const close = () => setSheet({ ...sheet, open: false });

  function write({ text, caret }: { text: string; caret: number }) {
    onChange(text);
    // Waits until the field contains the new text and a closing sheet has returned the focus.
    requestAnimationFrame(() => {
      inputRef.current?.focus();
      inputRef.current?.setSelectionRange(caret, caret);
    });
  }

  function addWord(word: string) {
    const { selectionStart, selectionEnd } = inputRef.current ?? {};
    write(insertWord(value, word, selectionStart ?? undefined, selectionEnd ?? undefined));
  }

  return (
    <>
      <Chips>
        {COMPOSERS.map((composer) => (
          <button
            key={composer.title}
            type="button"
            aria-haspopup="dialog"
            className="chip now bg-accent-soft text-accent-text"
            onClick={() => setSheet({ open: true, composer })}
          >
            {composer.icon}
            {composer.chipLabel}
          </button>
        ))}
        {WORDS.map((word) => (
          <button key={word} type="button" className="chip" onClick={() => addWord(word)}>
            {word}
          </button>
        ))}
      </Chips>
      <ShortcutSheet
        key={sheetKey}
        {...sheet}
        onClose={close}
        onDone={(text) => {
          close();
          write({ text, caret: text.length });
        }}
      />
    </>
  );
}

function bookTitle(page: string, exercise: string): string {
  return `Buch Seite ${[page.trim(), exercise.trim()].filter(Boolean).join('/')}`;
}

function vocabTitle(page: string, from: string, to: string): string {
  const range = from.trim() || to.trim() ? ` ${from.trim()}->${to.trim()}` : '';
  return `Vokabeln Seite ${page.trim()}${range}`;
}

/** Replaces the selection with the word and a space; the caret moves behind the space. */
function insertWord(text: string, word: string, start = text.length, end = start) {
  const before = `${text.slice(0, start)}${word} `;
  return { text: before + text.slice(end), caret: before.length };
}
