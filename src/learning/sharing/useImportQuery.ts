import { useEffect, useEffectEvent, useState } from 'react';
import { useSearchParams } from 'react-router';
import type { DeckFile } from '#/data/decks/deckFile.ts';
import { decodeDeckShareCode } from './deckShareCode.ts';

/**
 * Reads the deck of each share link that arrives as `?import=`, and takes the code out of the
 * address, so that a reload does not import it again. Returns whether the last link was unreadable.
 */
export function useImportQuery(onDeck: (file: DeckFile) => void): boolean {
  const [query, setQuery] = useSearchParams();
  const [isUnreadable, setIsUnreadable] = useState(false);
  const code = query.get('import');

  const consume = useEffectEvent(async () => {
    const rest = new URLSearchParams(query);
    rest.delete('import');
    setQuery(rest, { replace: true });
    const file = await decodeDeckShareCode(code).catch(() => null);
    setIsUnreadable(!file);
    if (file) onDeck(file);
  });

  useEffect(() => {
    if (code !== null) void consume();
  }, [code]);

  return isUnreadable;
}
