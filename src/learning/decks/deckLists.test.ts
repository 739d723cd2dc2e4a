import { expect, test } from 'vitest';
import { buildFlashcard } from '#/testing/buildRecords.ts';
import { cardsByTopic, cardsDueNext, decksByFolder, searchDecks } from './deckLists.ts';

const at = (day: number, hour: number) => new Date(2026, 2, day, hour).getTime();

// It is 10:00 on the 10th. Cards of box 2 are due one day after their review, of box 3 three days.
test.each<[rule: string, box: number, reviewedAt: number, count: number, when: string]>([
  ['due already', 2, at(9, 9), 0, 'morgen'],
  ['due tonight', 2, at(9, 20), 1, 'heute ab 20:00 Uhr'],
  ['due at midnight', 2, at(10, 0), 1, 'morgen ab 0:00 Uhr'],
  ['due tomorrow night', 3, at(8, 23), 1, 'morgen ab 23:00 Uhr'],
  ['due at the midnight after tomorrow', 3, at(9, 0), 0, 'morgen'],
])('cardsDueNext: %s', (_rule, box, reviewedAt, count, when) => {
  const cards = [buildFlashcard({ box, reviewedAt })];
  expect(cardsDueNext(cards, at(10, 10))).toMatchObject({ count, when });
});

test.each([
  [50, false],
  [51, true],
])('of %i cards found by their note, fifty are shown', (length, hasMore) => {
  const cards = Array.from({ length }, () => buildFlashcard({ note: 'Ein Beispiel' }));
  const hits = searchDecks('ein bei', [], [buildFlashcard(), ...cards]);
  expect(hits).toEqual({ decks: [], cards: cards.slice(0, 50), hasMore });
});

test('decks and cards whose folder or topic was deleted on another device are still listed', () => {
  const deck = { id: 'deck', name: 'A', color: '', folderId: 'gone', createdAt: 0 };
  const card = buildFlashcard({ topicId: 'gone' });
  expect(decksByFolder([], [deck])).toEqual([{ decks: [deck] }]);
  expect(cardsByTopic([], [card])).toEqual([{ cards: [card] }]);
});
