import { beforeEach, expect, test, vi } from 'vitest';
import { restart, startWithYear } from '#/testing/testStore.ts';
import { useAppStore } from '../store.ts';

const stored = vi.hoisted(() => new Map<string, string>());

vi.mock('../../device/deviceStorage.ts', async (original) => ({
  ...(await original()),
  readStored: (key: string) => stored.get(key) ?? null,
  writeStored: (key: string, text: string) => stored.set(key, text),
  removeStored: (key: string) => stored.delete(key),
}));

const store = useAppStore.getState;
const changeSchoolForPeriod = vi.fn(async (_periodId: string, _schoolId: string | null) => {});
const signIn = () => useAppStore.setState({ authUser: { id: 'mia' }, changeSchoolForPeriod });
const bavaria = { country: 'DE', subdivision: 'DE-BY' } as const;

beforeEach(async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  changeSchoolForPeriod.mockClear();
  await startWithYear();
  await store().setSettings({ onboarded: true, school: 'Alt', mySchoolId: 'old', region: bavaria });
  await store().setSettings({
    school: 'Neu',
    mySchoolId: 'new',
    region: { country: 'DE', subdivision: 'DE-HE' },
  });
  signIn();
});

test('a new school that could not be sent to the account is sent again after a restart', async () => {
  changeSchoolForPeriod.mockRejectedValueOnce(new Error('Failed to fetch'));
  await store().moveToChosenSchool();
  expect(store().unmovedPeriodId).toBe(store().activeSchoolPeriodId);

  await restart();
  signIn();
  await store().repeatSchoolMove();
  await store().repeatSchoolMove();
  expect(changeSchoolForPeriod.mock.calls.map(([, schoolId]) => schoolId)).toEqual(['new', 'new']);
  expect(store().unmovedPeriodId).toBeNull();
});

test('undoing the choice of a school restores the former school, also in the account', async () => {
  await store().undoHistoryEntry(store().undoHistory[0].id);
  expect(store().settings).toMatchObject({ school: 'Alt', mySchoolId: 'old', region: bavaria });
  expect(store().schoolYears).toMatchObject([{ region: bavaria }]);
  await expect.poll(() => changeSchoolForPeriod.mock.lastCall?.[1]).toBe('old');
});
