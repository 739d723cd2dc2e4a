import { act, renderHook, waitFor } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { buildHoliday } from '#/testing/buildRecords.ts';
import { setClock } from '../base/clock.ts';
import type { Holiday, SchoolYear } from '../model/records.ts';
import { DEFAULT_SETTINGS } from '../model/settings.ts';
import { fetchHolidaysForYear } from '../services/holidayService.ts';
import { useAppStore } from '../store/store.ts';
import { useSchoolYearRollover } from './useSchoolYearRollover.ts';

vi.mock('../services/holidayService.ts');

const summer = buildHoliday('Sommerferien', '2026-08-03', '2026-09-14');
const newYear: SchoolYear = {
  id: 'new',
  name: '2026/27',
  startDate: new Date('2026-09-01T00:00').getTime(),
  active: true,
  createdAt: 0,
};

beforeEach(() => {
  setClock(new Date('2026-09-16T10:00').getTime());
  vi.mocked(fetchHolidaysForYear).mockReset().mockResolvedValue([summer]);
  const region = { country: 'DE' as const, subdivision: 'DE-BY' };
  const settings = { ...DEFAULT_SETTINGS, id: 'app' as const, onboarded: true, region };
  useAppStore.setState({ settings, loginKnown: true });
});

afterEach(() => useAppStore.setState(useAppStore.getInitialState(), true));

test('a school year that has begun is due until the pupil creates it', async () => {
  const { result } = renderHook(useSchoolYearRollover);
  await waitFor(() => expect(result.current).toMatchObject({ startYear: 2026 }));
  act(() => useAppStore.setState({ schoolYears: [newYear] }));
  await waitFor(() => expect(result.current).toBeNull());
});

test('in an app that stays open, the new school year is due on its first school day', async () => {
  setClock(new Date('2026-09-14T22:00').getTime());
  const { result } = renderHook(useSchoolYearRollover);
  await waitFor(() => expect(fetchHolidaysForYear).toHaveBeenCalled());
  expect(result.current).toBeNull();
  setClock(new Date('2026-09-15T07:00').getTime());
  act(() => void document.dispatchEvent(new Event('visibilitychange')));
  await waitFor(() => expect(result.current).toMatchObject({ startYear: 2026 }));
});

test('no school year is due if the pupil leaves school while the holidays are still loading', async () => {
  let answer: (holidays: Holiday[]) => void = () => {};
  const late = new Promise<Holiday[]>((resolve) => {
    answer = resolve;
  });
  vi.mocked(fetchHolidaysForYear).mockReturnValue(late);
  const { result } = renderHook(useSchoolYearRollover);
  act(() => useAppStore.setState({ schoolFinished: true }));
  await act(async () => answer([summer]));
  expect(result.current).toBeNull();
});

test.each<[when: string, lastSyncedAt: number | null]>([
  ['at the start of the app', null],
  ['in an app that was open overnight', new Date('2026-09-15T22:00').getTime()],
])('%s, a year that another device has begun is not due', async (_when, lastSyncedAt) => {
  const sync = async () => {
    await new Promise((done) => setTimeout(done, 50));
    useAppStore.setState({ schoolYears: [newYear], lastSyncedAt: Date.now() });
    return true;
  };
  useAppStore.setState({
    lastSyncedAt,
    startAutoSync: async () => void (lastSyncedAt ?? (await sync())),
    pullFromCloud: sync,
  });
  const seen: unknown[] = [];
  renderHook(() => seen.push(useSchoolYearRollover()));
  await waitFor(() => expect(useAppStore.getState().schoolYears).toEqual([newYear]));
  expect(seen.every((due) => due === null)).toBe(true);
});

test('without a connection to the account, the new school year is due all the same', async () => {
  useAppStore.setState({
    startAutoSync: async () => useAppStore.setState({ syncStatus: 'error' }),
  });
  const { result } = renderHook(useSchoolYearRollover);
  await waitFor(() => expect(result.current).toMatchObject({ startYear: 2026 }));
});
