import { expect, test } from 'vitest';
import { matchAskOption } from './matchAskOption.ts';

const options = ['Mathe Test', 'Französisch Test'].map((label) => ({ label, text: label }));

test.each<[rule: string, reply: string, label: string | undefined]>([
  ['fillers do not count', 'Ja, Mathe bitte!', 'Mathe Test'],
  ['a word may be shorter, and spelled without its umlaut', 'franzoes', 'Französisch Test'],
  ['a word may be longer', 'Mathematik', 'Mathe Test'],
  ['fillers alone name nothing', 'ja bitte', undefined],
  ['what fits both is no choice', 'den Test', undefined],
  ['every word must fit', 'Mathe morgen', undefined],
  ['four words are a message of their own', 'Mathe Test Mathe Test', undefined],
])('matchAskOption: %s', (_rule, reply, label) => {
  expect(matchAskOption(reply, options)?.label).toBe(label);
});
