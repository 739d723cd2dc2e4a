import { expect, test } from 'vitest';
import { gradeKindLabels } from './kindLabel.ts';
import type { Region } from './records.ts';
import { type SchoolClass, schoolWords } from './schoolWords.ts';

const in7 = (schoolType: SchoolClass['schoolType']): SchoolClass => ({ schoolType, gradeLevel: 7 });
const in11: SchoolClass = { schoolType: 'G', gradeLevel: 11 };
const inUpperSchool: SchoolClass = { schoolType: 'G', oberstufe: true };

test.each<[place: string, SchoolClass | undefined, large: string, short: string]>([
  ['DE-BY', in7('G'), 'Schulaufgabe', 'Stegreifaufgabe'],
  ['DE-BY', inUpperSchool, 'Schulaufgabe', 'Stegreifaufgabe'],
  ['DE-BY', in7('H'), 'Probe', 'Test'],
  ['DE-HE', in7('H'), 'Klassenarbeit', 'Test'],
  ['DE-HE', in11, 'Klausur', 'Test'],
  ['DE-TH', inUpperSchool, 'Klausur', 'Leistungskontrolle'],
  ['AT-9', in11, 'Schularbeit', 'Test'],
  ['DE', undefined, 'Klassenarbeit', 'Test'],
])('in %s, pupils of %j write a "%s" and a "%s"', (place, year, large, short) => {
  const country = place.slice(0, 2) as Region['country'];
  const words = schoolWords({ country, subdivision: place === country ? undefined : place }, year);
  const names = gradeKindLabels(words);
  expect([names[words.largeTest], names.stegreif]).toEqual([large, short]);
});
