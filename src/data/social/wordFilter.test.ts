import { expect, test } from 'vitest';
import { containsBlockedWord, displayNameOrAnonymous } from './wordFilter.ts';

test.each([
  ['Arschloch', true],
  ['Oh fuck!', true],
  // Only whole words are blocked. A word ends before "ö", but not before "_".
  ['fucköde', true],
  ['Hurensohnes', false],
  ['Moby_Bitch', false],
  ['Max Dick', false],
  ['Mathe ist doof', false],
  ['', false],
  [undefined, false],
])('"%s" is blocked: %s', (text, isBlocked) => {
  expect(containsBlockedWord(text)).toBe(isBlocked);
});

test.each([
  ['  Sternchen  ', 'Sternchen'],
  ['   ', 'Anonym'],
  ['Der Bastard', 'Anonym'],
  [undefined, 'Anonym'],
])('the name "%s" is shown as %s', (name, shown) => {
  expect(displayNameOrAnonymous(name)).toBe(shown);
});
