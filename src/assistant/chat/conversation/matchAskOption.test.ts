import { expect, test } from 'vitest';
import { matchAskOption } from './matchAskOption.ts';

const options = ['Mathe Test', 'Französisch Test'].map((label) => ({ label, text: label }));

test.each<[rule: string, reply: string, label: string | undefined]>([
  ['filler words are ignored', 'Ja, Mathe bitte!', 'Mathe Test'],
  ['a word may be shortened, and spelled without its umlaut', 'franzoes', 'Französisch Test'],
  ['a word may be longer than in the option', 'Mathematik', 'Mathe Test'],
  ['filler words alone choose no option', 'ja bitte', undefined],
  ['a reply that fits both options chooses none', 'den Test', undefined],
  ['every word must fit', 'Mathe morgen', undefined],
  ['more than three words besides fillers choose no option', 'Mathe Test Mathe Test', undefined],
])('matchAskOption: %s', (_rule, reply, label) => {
  expect(matchAskOption(reply, options)?.label).toBe(label);
});
