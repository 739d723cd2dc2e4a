import { expect, test } from 'vitest';
import {
  classDisplayName,
  gradeLevelLabel,
  gradeLevelShortLabel,
  gradeLevelsForSchoolType,
  normalizeSubjectCategory,
  SUBJECT_PALETTE,
  shownClassName,
  subjectColorForIndex,
  upperTermLabel,
  yearGroupLabel,
} from './schoolConstants.ts';

const VIENNA = { country: 'AT', subdivision: 'AT-9' } as const;

test.each<[text: string, expected: string]>([
  [classDisplayName('G', 10, 'A'), '10a'],
  [classDisplayName('R', 7), '7'],
  [classDisplayName('F', 10), 'FVK'],
  [classDisplayName('B', 11), 'BVK'],
  [classDisplayName('B', 12, ' b '), 'B12b'],
  [classDisplayName(null, 11), '11'],
  [gradeLevelLabel(11, 'B'), 'Vorklasse'],
  [gradeLevelLabel(11, 'F'), '11. Klasse'],
  // The fifth class of an Austrian Gymnasium is the ninth of all classes.
  [gradeLevelLabel(9, 'G', VIENNA), '5. Klasse'],
  [classDisplayName('H', 5, 'b', VIENNA), '1b'],
  [shownClassName('9a', 'G', VIENNA), '5a'],
  [shownClassName('F12a', 'F', { country: 'DE' }), 'F12a'],
  [yearGroupLabel(9, 'G', VIENNA), '5. Klasse'],
  [yearGroupLabel(9, 'G', { country: 'DE' }), 'Stufe 9'],
  // Other schools there begin with level 9 and count from 1, too, but have no type.
  [gradeLevelLabel(9, null, VIENNA), '9. Schulstufe'],
  [gradeLevelShortLabel(12, 'R'), '12'],
  [gradeLevelShortLabel(10, 'F'), 'VK'],
  [normalizeSubjectCategory(' haupt '), 'hauptfach'],
  [normalizeSubjectCategory('hauptfach-1zu1'), 'hauptfach'],
  [normalizeSubjectCategory('w-seminar'), 'w-seminar'],
  [normalizeSubjectCategory('  '), 'nebenfach'],
  [normalizeSubjectCategory(undefined), 'nebenfach'],
  [upperTermLabel(3, { oberstufeJahrgaenge: [11, 12] }), '12/1'],
  // An unknown half-year gets the label of the first one.
  [upperTermLabel(7, { oberstufeJahrgaenge: [11, 12] }), '11/1'],
  [upperTermLabel(4, {}), '13/2'],
  [upperTermLabel(3, { region: { country: 'DE', subdivision: 'DE-HE' } }), 'Q3'],
  [upperTermLabel(3, { region: { country: 'DE', subdivision: 'DE-NW' } }), 'Q2.1'],
])('labels and categories: %s', (text, expected) => {
  expect(text).toBe(expected);
});

test('vocational schools start a year earlier in Bavaria, with the Vorklasse', () => {
  expect(gradeLevelsForSchoolType('F', 'DE-BY')[0]).toBe(10);
  expect(gradeLevelsForSchoolType('F', 'DE-HE')[0]).toBe(11);
  expect(gradeLevelsForSchoolType('B', 'DE-BY')[0]).toBe(11);
  expect(gradeLevelsForSchoolType('B', 'DE-HE')[0]).toBe(12);
});

test('subjectColorForIndex walks through all 16 bright hues and starts again', () => {
  const colors = Array.from({ length: 16 }, (_, index) => subjectColorForIndex(index));
  expect(new Set(colors)).toEqual(new Set(SUBJECT_PALETTE.slice(0, 16)));
  expect(colors.slice(0, 3)).toEqual(['#ef4444', '#14b8a6', '#8b5cf6']);
  expect(subjectColorForIndex(16)).toBe(colors[0]);
  expect(subjectColorForIndex(-1)).toBe(colors[15]);
});
