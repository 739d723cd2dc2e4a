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
  ['from all, the others stay', null, ['Deutsch', 'Physik']],
  ['the last one leaves an empty list', ['Mathe'], []],
  ['all chips are stored as all', ['Deutsch', 'Physik'], null],
  ['a renamed subject does not fill up the list', ['Alt', 'Deutsch'], ['Alt', 'Deutsch', 'Mathe']],
])('a subject chip: %s', (_rule, before, after) => {
  const toggle = toggleReceivedSubject(KEY, 'ben', 'Mathe', ['Mathe', 'Deutsch', 'Physik']);
  expect(toggle(settings({ [KEY]: { ben: before, cem: [] } }))).toEqual({
    [KEY]: { ben: after, cem: [] },
  });
});

test('switching a class subject on removes every spelling of it', () => {
  const muted = settings({ homeworkClassDisabledSubjects: ['Mathe', 'Physik', 'mathematik'] });
  expect(toggleClassSubject('Mathematik')(muted)).toEqual({
    homeworkClassDisabledSubjects: ['Physik'],
  });
});
