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
  ['Du Nazi!', true],
  ['Herr Müller ist ein Nazi', true],
  ['Du Nazi-Sau', true],
  ['Referat: Nazi-Propaganda', false],
  ['nazi deutschland s. 40', false],
  // With a zero-width space and a soft hyphen.
  ['Ar\u200bsch\u00adloch', true],
  ['', false],
  [undefined, false],
])('"%s" is blocked: %s', (text, isBlocked) => {
  expect(containsBlockedWord(text)).toBe(isBlocked);
});

test.each([
  ['  Sternchen  ', 'Sternchen'],
  ['   ', 'Anonym'],
  ['Der Bastard', 'Anonym'],
  ['Nazi-Kevin', 'Anonym'],
  ['Anna-Lena', 'Anna-Lena'],
  [undefined, 'Anonym'],
])('the name "%s" is shown as %s', (name, shown) => {
  expect(displayNameOrAnonymous(name)).toBe(shown);
});
