import { expect, test } from 'vitest';
import { type AppSettings, DEFAULT_SETTINGS } from '#/data/model/settings.ts';
import { toggleClassSubject, toggleReceivedSubject } from './homeworkSwitches.ts';

const KEY = 'homeworkClassSubjectsByUserId';
const settings = (fields: Partial<AppSettings>): AppSettings => ({
  ...DEFAULT_SETTINGS,
  id: 'app',
  ...fields,
});

test.each<[rule: string, before: string[] | null, after: string[] | null]>([
  ['deselecting one of all keeps the others', null, ['Deutsch', 'Physik']],
  ['deselecting the last one stores an empty list', ['Mathe'], []],
  ['selecting the last missing one stores null, meaning all', ['Deutsch', 'Physik'], null],
  ['a deleted subject does not count for "all"', ['Alt', 'Deutsch'], ['Alt', 'Deutsch', 'Mathe']],
])('a tap on a subject chip: %s', (_rule, before, after) => {
  const toggle = toggleReceivedSubject(KEY, 'ben', 'Mathe', ['Mathe', 'Deutsch', 'Physik']);
  expect(toggle(settings({ [KEY]: { ben: before, cem: [] } }))).toEqual({
    [KEY]: { ben: after, cem: [] },
  });
});

test('switching a class subject on removes all its spellings from the disabled subjects', () => {
  const muted = settings({ homeworkClassDisabledSubjects: ['Mathe', 'Physik', 'mathematik'] });
  expect(toggleClassSubject('Mathematik')(muted)).toEqual({
    homeworkClassDisabledSubjects: ['Physik'],
  });
});
