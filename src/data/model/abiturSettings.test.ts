import { expect, test } from 'vitest';
import { type AbiturSettings, halfYearKey, mergeAbiturSettings } from './abiturSettings.ts';

const defaults: AbiturSettings = {
  examSubjectIds: [],
  examPoints: {},
  examOralPoints: {},
  examDates: {},
  examDatesPromptDismissed: false,
  bllEnabled: false,
  fullSubjectIds: [],
  struckKeys: [],
  examSubjectsDeferred: false,
};

test.each<
  [
    rule: string,
    current: Partial<AbiturSettings> | undefined,
    patch: Partial<AbiturSettings>,
    merged: Partial<AbiturSettings>,
  ]
>([
  ['a missing record gives the defaults', undefined, {}, {}],
  [
    'an untouched field stays',
    { examSubjectsDeferred: true },
    { bllEnabled: true },
    { examSubjectsDeferred: true, bllEnabled: true },
  ],
  [
    'a map is replaced as a whole',
    { examPoints: { a: 9, b: 7 } },
    { examPoints: { a: 10 } },
    { examPoints: { a: 10 } },
  ],
  [
    'undefined removes an optional field',
    { targetGrade: 2.3, bllPoints: 9 },
    { targetGrade: undefined },
    { bllPoints: 9 },
  ],
  ['undefined restores a default', { struckKeys: ['a:1'] }, { struckKeys: undefined }, {}],
])('mergeAbiturSettings: %s', (_rule, current, patch, merged) => {
  expect(mergeAbiturSettings(current, patch)).toStrictEqual({ ...defaults, ...merged });
});

test('mergeAbiturSettings returns new lists at each call', () => {
  mergeAbiturSettings(null, {}).struckKeys.push('a:1');
  expect(mergeAbiturSettings(null, {}).struckKeys).toEqual([]);
});

test('halfYearKey joins subject and term', () => {
  expect(halfYearKey({ subjectId: 's1', term: 4 })).toBe('s1:4');
});
