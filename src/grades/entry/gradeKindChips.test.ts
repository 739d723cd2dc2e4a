import { expect, test } from 'vitest';
import type { BuiltinGradeKind } from '#/data/model/records.ts';
import { DEFAULT_GRADING_CONFIG, DEFAULT_SETTINGS } from '#/data/model/settings.ts';
import { gradingSettings } from '../rules/gradingRules.ts';
import { chipOfGradeKind, gradeKindChips } from './gradeKindChips.ts';

function chipsFor(
  subdivision: string,
  gradeLevel: number,
  enabledBuiltinKinds: BuiltinGradeKind[],
) {
  const gradingConfig = { ...DEFAULT_GRADING_CONFIG, enabledBuiltinKinds };
  const region = { country: 'DE' as const, subdivision };
  const config = gradingSettings({ ...DEFAULT_SETTINGS, gradingConfig, region }, { gradeLevel });
  const chips = gradeKindChips(config).map(({ label }) => label);
  return { chips, chosen: chipOfGradeKind('schulaufgabe', config) };
}

test.each<
  [state: string, level: number, enabled: BuiltinGradeKind[], chips: string[], chosen: string]
>([
  [
    'DE-NW',
    9,
    ['stegreif', 'klausur', 'schulaufgabe'],
    ['Klassenarbeit', 'Test', 'Klausur'],
    'schulaufgabe',
  ],
  // A mark from before "Klausur" was preselected is shown as one.
  ['DE-NW', 12, ['stegreif', 'klausur', 'schulaufgabe'], ['Klausur', 'Test'], 'klausur'],
  ['DE-NW', 12, ['schulaufgabe', 'stegreif'], ['Klausur', 'Test'], 'schulaufgabe'],
  ['DE-BY', 12, ['klausur', 'schulaufgabe'], ['Schulaufgabe', 'Klausur'], 'schulaufgabe'],
])('in %s, class %i can choose from %j: %j', (state, level, enabled, chips, chosen) => {
  expect(chipsFor(state, level, enabled)).toEqual({ chips, chosen });
});
