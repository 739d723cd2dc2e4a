import { countOf } from '#/data/base/german.ts';
import type { Deck, DeckFolder } from '#/data/model/records.ts';
import { askToConfirm, askToDelete } from '#/shell/kit/askToConfirm.tsx';

export function askToDeleteDeck(deck: Deck, cardCount: number): Promise<boolean> {
  return askToDelete(`„${deck.name}“ löschen?`, deleteDeckText(cardCount));
}

/** `deckName` is left out on the deck's own page. */
export function askToResetProgress(cardCount: number, deckName?: string): Promise<boolean> {
  const isOne = cardCount === 1;
  return askToConfirm({
    title: 'Fortschritt zurücksetzen?',
    confirmLabel: 'Zurücksetzen',
    text: (
      <>
        {isOne ? 'Die einzige Karte' : `Alle ${cardCount} Karten`}{' '}
        {deckName && (
          <>
            von <b>{deckName}</b>{' '}
          </>
        )}
        {isOne
          ? 'landet wieder in Stufe 1 und ist sofort wieder fällig. Die Karte selbst bleibt.'
          : 'landen wieder in Stufe 1 und sind sofort wieder fällig. Die Karten selbst bleiben.'}
      </>
    ),
  });
}

export function askToDeleteFolder(folder: DeckFolder, deckCount: number): Promise<boolean> {
  const decksStay = (
    <>
      {deckCount === 1 ? 'Der Kasten' : `Die ${deckCount} Kästen`} darin{' '}
      <b>{deckCount === 1 ? 'bleibt erhalten' : 'bleiben erhalten'}</b> und{' '}
      {deckCount === 1 ? 'steht' : 'stehen'} danach unter „Ohne Ordner“.
    </>
  );
  return askToConfirm({
    title: `Ordner „${folder.name}“ löschen?`,
    text: deckCount === 0 ? 'Der Ordner ist leer.' : decksStay,
    confirmLabel: 'Ordner löschen',
    danger: true,
  });
}

function deleteDeckText(cardCount: number): string {
  const what = cardCount === 0 ? 'wird' : `und ${countOf(cardCount, 'Karte', 'Karten')} werden`;
  return `Der Kasten ${what} gelöscht. Das lässt sich nicht rückgängig machen.`;
}
