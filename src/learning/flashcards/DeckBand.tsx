import type { ReactNode } from 'react';
import { deckStyleColor } from '#/data/decks/decks.ts';
import type { Deck } from '#/data/model/records.ts';
import { classNames } from '#/shell/kit/classNames.ts';
import { SubjectIcon } from '#/shell/kit/SubjectIcon.tsx';

interface DeckBandProps {
  deck: Pick<Deck, 'name' | 'icon' | 'color'>;
  /** For the header of a page, which never cuts the name. */
  large?: boolean;
  /** The line under the name. */
  children: ReactNode;
  action?: ReactNode;
  className?: string;
}

/** Icon and name of a deck on its colour. */
export function DeckBand({ deck, large = false, children, action, className }: DeckBandProps) {
  return (
    <div
      className={classNames(
        'tone flex flex-wrap items-center gap-3.5 bg-linear-to-br bg-tone from-transparent to-black/20 p-4 text-white',
        className,
      )}
      style={{ '--tone': deckStyleColor(deck) }}
    >
      <span className="grid size-12 flex-none place-items-center rounded-control bg-white/20">
        <SubjectIcon subject={deck} className="size-6" />
      </span>
      <div className="hyphens-auto wrap-anywhere grow basis-32">
        <b
          className={classNames(
            'font-bold font-display leading-tight',
            large ? 'block text-xl md:text-2xl' : 'line-clamp-2 text-xl',
          )}
        >
          {deck.name.trim() || 'Kastenname'}
        </b>
        <div className="text-sm">{children}</div>
      </div>
      {action}
    </div>
  );
}
