import { BookOpen, Languages } from 'lucide-react';
import { type RefObject, useState } from 'react';
import { useFormKey } from '#/shell/hooks/useFormKey.ts';
import { Chips } from '#/shell/kit/Chips.tsx';
import { ShortcutSheet, type TitleComposer } from './ShortcutSheet.tsx';
import { bookTitle, insertWord, vocabTitle } from './titleShortcuts.ts';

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

/** The usual homework titles with a few taps. */
export function TaskTitleShortcuts({ value, onChange, inputRef }: TaskTitleShortcutsProps) {
  const [sheet, setSheet] = useState({ open: false, composer: COMPOSERS[0] });
  const sheetKey = useFormKey(sheet.open, undefined);
  const close = () => setSheet({ ...sheet, open: false });

  function write({ text, caret }: { text: string; caret: number }) {
    onChange(text);
    // By then the field holds the text, and a closing sheet has given the focus back.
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
