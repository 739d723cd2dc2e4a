import { expect, test } from 'vitest';
import { type DeckFile, parseDeckJson } from '#/data/decks/deckFile.ts';
import { buildChatbotPrompt } from '../generate/chatbotPrompt.ts';
import { decodeDeckShareCode, encodeDeckShareCode } from './deckShareCode.ts';

const file: DeckFile = {
  version: 1,
  kind: 'merkheft-deck',
  name: 'Französisch – Unité 3 \u{1F1EB}\u{1F1F7}',
  cards: Array.from({ length: 200 }, (_, index) => ({
    front: `mot ${index}`,
    back: `Wort ${index}`,
  })),
};
const plainCode = Buffer.from(JSON.stringify(file)).toString('base64url');

test('a code is short, fits into a link and gives the same deck back', async () => {
  const code = await encodeDeckShareCode(file);
  expect(code).toMatch(/^z_[\w-]+$/);
  expect(code.length).toBeLessThan(plainCode.length / 3);
  expect(await decodeDeckShareCode(code)).toEqual(file);
});

test('a code is readable with punctuation after it and with a missing or wrong prefix', async () => {
  const code = await encodeDeckShareCode(file);
  expect(await decodeDeckShareCode(` ${code}). `)).toEqual(file);
  expect(await decodeDeckShareCode(code.slice(2))).toEqual(file);
  expect(await decodeDeckShareCode(plainCode)).toEqual(file);
  expect(await decodeDeckShareCode(`z_${plainCode}`)).toEqual(file);
});

const cutOff = 'Der Kasten-Link enthält ungültige Zeichen oder wurde im Messenger abgeschnitten.';
const unreadable = 'Der geteilte Link konnte nicht gelesen werden.';

test.each([
  [undefined, 'Kein Kasten-Code angegeben.'],
  ['abcde', cutOff],
  ['z_ab%20', cutOff],
  ['z_abcd', unreadable],
  [plainCode.slice(0, 400), unreadable],
])('the code %s is refused', async (code, message) => {
  await expect(decodeDeckShareCode(code)).rejects.toThrow(message);
});

test('the example in the prompt for chat bots is a readable deck file', () => {
  expect(parseDeckJson(buildChatbotPrompt(' Zellbiologie '))).toMatchObject({
    name: 'Zellbiologie',
    cards: [{ front: 'Frage?', back: 'Antwort' }],
  });
  expect(buildChatbotPrompt()).toContain('über das Thema deines Lernstoffs.');
});
