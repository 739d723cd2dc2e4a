import { X } from 'lucide-react';
import type { MouseEvent } from 'react';
import { Button } from '#/shell/kit/Button.tsx';
import { HELP_HINT } from '../language/distress.ts';
import { useHelpHint } from './useHelpHint.ts';

interface HelpHintProps {
  /** Gives the focus to the line in which the pupil types. */
  focusLine: () => void;
}

/** The helplines, beside an entry or an order that may also be a call for help. */
export function HelpHint({ focusLine }: HelpHintProps) {
  const { isShown, close } = useHelpHint();
  if (!isShown) return null;

  function closeHint({ detail: clickCount }: MouseEvent) {
    close();
    // A pupil who pressed the button by keyboard would lose the focus with it.
    if (clickCount === 0) focusLine();
  }

  return (
    <aside className="flex items-start gap-1 py-1 pl-2.5" aria-label="Hilfe">
      <p className="small grow py-2">{HELP_HINT}</p>
      <Button size="sm" icon={<X />} aria-label="Hinweis schließen" onClick={closeHint} />
    </aside>
  );
}
