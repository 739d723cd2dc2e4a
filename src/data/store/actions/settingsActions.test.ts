import { beforeEach, expect, test, vi } from 'vitest';
import { buildGrade, buildSubject } from '#/testing/buildRecords.ts';
import { restart, startWithYear } from '#/testing/testStore.ts';
import { db } from '../../clients/database.ts';
import type { Region, SchoolYear } from '../../model/records.ts';
import type { AppSettings } from '../../model/settings.ts';
import { useAppStore } from '../store.ts';

const store = useAppStore.getState;
const labels = () => store().undoHistory.map(({ label }) => label);

beforeEach(() => startWithYear());

test('simultaneous changes of the settings are all stored', async () => {
  await Promise.all([
    store().setSettings({ name: 'Mia' }),
    store().setSettings({ theme: 'dark' }),
    store().setGradingConfig({ customKinds: [{ id: 'ex', label: 'Ex', weighting: 'rest' }] }),
    store().setGradingSystem('austria'),
  ]);
  const expected = {
    name: 'Mia',
    theme: 'dark',
    system: 'austria',
    gradingConfig: { customKinds: [{ id: 'ex' }] },
  };
  expect(store().settings).toMatchObject(expected);
  await restart();
  expect(store().settings).toMatchObject(expected);
});

test('a key without a value removes the setting', async () => {
  await store().setSettings({ school: 'Gymnasium am See' });
  await store().setSettings({ school: undefined });
  expect(store().settings).not.toHaveProperty('school');
});

test('the present school year follows when the pupil corrects the state', async () => {
  const region: Region = { country: 'DE', subdivision: 'DE-HE' };
  await store().setSettings({ region });
  expect(store().schoolYears).toMatchObject([{ region }]);
  await restart();
  expect(store().schoolYears).toMatchObject([{ region }]);
});

test.each<[label: string, patch: Partial<AppSettings>]>([
  ['Darstellung geändert', { theme: 'dark' }],
  ['Standard-Notensystem geändert', { theme: 'dark', system: 'austria' }],
  ['Notenanzeige geändert', { averageDigits: 1 }],
  ['Schulangaben geändert', { classLevel: '10a' }],
  ['Fachkategorien geändert', { customSubjectCategories: [{ id: 'x', label: 'X' }] }],
])('setSettings: journal entry "%s"', async (label, patch) => {
  await store().setSettings({ onboarded: true });
  await store().setSettings(patch);
  expect(labels()).toEqual([label]);
});

test.each<[reason: string, patch: Partial<AppSettings>]>([
  ['the value is the same as before', { theme: 'auto' }],
  ['a change of the name cannot be undone', { name: 'Mia' }],
])('setSettings: no journal entry, because %s', async (_reason, patch) => {
  await store().setSettings({ onboarded: true });
  await store().setSettings(patch);
  expect(labels()).toEqual([]);
});

test('setSettings: the setup leaves no journal entries', async () => {
  await store().setSettings({ theme: 'dark' });
  expect(labels()).toEqual([]);
});

test.each<[rule: string, year: Partial<SchoolYear>, systems: string[]]>([
  ['upper-school subjects keep their system', { schoolType: 'G' }, ['austria', 'oberstufe']],
  [
    'subjects graded in points change at vocational schools',
    { schoolType: 'F' },
    ['austria', 'austria'],
  ],
  ['subjects graded in points change in class 11', { gradeLevel: 11 }, ['austria', 'austria']],
])('setGradingSystem: %s', async (_rule, year, systems) => {
  await startWithYear(year);
  await store().addSubject(buildSubject({ name: 'A' }));
  await store().addSubject(buildSubject({ name: 'B', system: 'oberstufe' }));
  await store().setGradingSystem('austria');
  expect(store().subjects.map(({ system }) => system)).toEqual(systems);
});

test('setGradingSystem: a target is converted to points and back, but keeps its number when the system becomes Austrian', async () => {
  await startWithYear({ schoolType: 'F' });
  await store().addSubject(buildSubject({ targetAverage: 2.2 }));
  await store().setGradingSystem('oberstufe');
  expect(store().subjects).toMatchObject([{ targetAverage: 10.4 }]);
  for (const system of ['deutschland', 'austria'] as const) {
    await store().setGradingSystem(system);
    expect(store().subjects).toMatchObject([{ targetAverage: 2.2 }]);
  }
});

test('setGradingSystem: grades are converted to points and back, and undo brings them back', async () => {
  await startWithYear({ gradeLevel: 11 });
  await store().setSettings({ onboarded: true });
  const { id: subjectId } = await store().addSubject(buildSubject());
  for (const value of [1, 2, 6]) await store().addGrade(buildGrade({ subjectId, value }));
  const values = () =>
    store()
      .grades.map(({ value }) => value)
      .sort((a, b) => a - b);

  await store().setGradingSystem('oberstufe');
  expect(values()).toEqual([0, 11, 14]);
  // Versions that would restore only the subjects do not know this kind.
  expect(store().undoHistory[0].inverse.kind).toBe('restore-converted-grades');
  await store().setGradingSystem('deutschland');
  expect(values()).toEqual([1, 2, 6]);
  await store().undoHistoryEntry(store().undoHistory[0].id);
  expect(values()).toEqual([0, 11, 14]);
});

test('setGradingSystem: marks that were entered as points stay as they are', async () => {
  await startWithYear({ gradeLevel: 11 });
  const { id: subjectId } = await store().addSubject(buildSubject({ system: 'oberstufe' }));
  await store().addGrade(buildGrade({ subjectId, value: 2 }));
  await store().setGradingSystem('deutschland');
  expect(store().grades).toMatchObject([{ value: 2 }]);
});

test('a setting that cannot be stored for lack of space is reported', async () => {
  const full = new DOMException('full', 'QuotaExceededError');
  vi.spyOn(db.settings, 'put').mockRejectedValueOnce(full);
  await expect(store().setSettings({ theme: 'dark' })).rejects.toThrow();
  expect(store().isStorageFull).toBe(true);
});
