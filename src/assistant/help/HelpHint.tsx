import { X } from 'lucide-react';
import { Button } from '#/shell/kit/Button.tsx';
import { HELP_HINT } from '../language/distress.ts';
import { useHelpHint } from './useHelpHint.ts';

/** The helplines, beside an entry or an order that may also be a call for help. */
export function HelpHint() {
  const { isShown, close } = useHelpHint();
  if (!isShown) return null;
  return (
    <aside className="flex items-start gap-1 py-1 pl-2.5" aria-label="Hilfe">
      <p className="small grow py-2">{HELP_HINT}</p>
      <Button size="sm" icon={<X />} aria-label="Hinweis schließen" onClick={close} />
    </aside>
  );
}
