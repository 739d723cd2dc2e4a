import { expect, test } from 'vitest';
import type { SchoolYear } from '#/data/model/records.ts';
import { schoolContextOf } from './schoolContext.ts';

const year = (fields: Partial<SchoolYear>) => ({ name: '2026/27', ...fields }) as SchoolYear;

test.each<[...Parameters<typeof schoolContextOf>, expected: object]>([
  [year({ oberstufe: true, gradeLevel: 12 }), {}, { gradeLabel: expect.stringMatching(/^Ober/) }],
  [year({ gradeLevel: 9 }), { classLevel: '7' }, { gradeLevel: 9, gradeLabel: '9. Klasse' }],
  [undefined, { classLevel: '7b' }, { gradeLevel: undefined, gradeLabel: '7. Klasse' }],
  [undefined, { classLevel: 'EF' }, { gradeLabel: 'EF. Klasse', isOberstufe: false }],
  [
    year({ schoolType: 'R', region: null }),
    { schoolType: 'G', region: { country: 'DE', subdivision: 'DE-BY' } },
    { schoolTypeLabel: 'Realschule', state: 'Bayern', country: 'DE' },
  ],
])('school context of the year %j, else of the settings %j', (schoolYear, settings, expected) => {
  expect(schoolContextOf(schoolYear, settings)).toMatchObject(expected);
});

test('a country alone gives no school context', () => {
  expect(schoolContextOf(undefined, { region: { country: 'DE' } })).toBeUndefined();
});
