import { expect, test } from 'vitest';
import { areSameSubject, subjectNamesExcept } from './sameSubject.ts';

test.each([
  ['PoWi', 'Politik und Wirtschaft', true],
  ['BwR', 'Betriebswirtschaftliche Rechnungslegung (BwR)', true],
  ['Geo', 'Geographie', true],
  ['PoWi', 'Wirtschaft-Politik', false],
  ['Vertiefungskurs Mathematik', 'Mathe', false],
  ['Kath. Religion', 'Ev. Religion', false],
  ['M-LK1', 'Mathe LK', true],
  ['Mathe LK', 'Mathe GK', false],
  ['Bio', 'Biologie LK', true],
  ['Pädagogik', 'Psychologie', false],
])('"%s" and "%s" are taught as the same subject: %s', (a, b, isSame) => {
  expect([areSameSubject(a, b), areSameSubject(b, a)]).toEqual([isSame, isSame]);
});

test('subjectNamesExcept leaves out names that match either list of exclusions', () => {
  const names = ['Mathematik', 'Deutsch', 'Sport'];
  expect(subjectNamesExcept(names, [])).toEqual(names);
  expect(subjectNamesExcept(names, ['Mathe'], ['sport'])).toEqual(['Deutsch']);
});
