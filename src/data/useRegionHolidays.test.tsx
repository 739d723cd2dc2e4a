import { act, renderHook, waitFor } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { setClock } from './clock.ts';
import { db } from './database.ts';
import type { AppData } from './store/types.ts';
import { useRegionHolidays } from './useRegionHolidays.ts';
import { useWeekResolver } from './useWeekResolver.ts';

type ShownState = Pick<AppData, 'schoolYears' | 'activeSchoolYearId'> & { settings: object | null };

const { useAppStore } = await vi.hoisted(async () => {
  const { create } = await import('zustand');
  const initial: ShownState = { settings: null, schoolYears: [], activeSchoolYearId: null };
  return { useAppStore: create(() => initial) };
});
vi.mock('./store/store.ts', () => ({ useAppStore }));

const service = vi.fn<(address: string) => Promise<Response>>();

/** One week off in autumn of each year that is asked for. */
async function answerAutumn(address: string): Promise<Response> {
  const year = new URL(address).searchParams.get('validFrom')?.slice(0, 4);
  return Response.json([
    { id: `autumn-${year}`, startDate: `${year}-11-02`, endDate: `${year}-11-08` },
  ]);
}

beforeEach(async () => {
  setClock(new Date('2027-01-11T10:00').getTime());
  service.mockReset().mockImplementation(answerAutumn);
  vi.stubGlobal('fetch', service);
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  await db.holidays.clear();
});

test('all screens share one list, which reaches back to the start of the school year', async () => {
  useAppStore.setState({ settings: { region: { country: 'DE', subdivision: 'DE-BY' } } });
  const first = renderHook(useRegionHolidays);
  const second = renderHook(useRegionHolidays);
  expect(first.result.current).toEqual([]);

  await waitFor(() => expect(first.result.current).toHaveLength(3));
  expect(first.result.current[0].startDate).toBe('2026-11-02');
  expect(second.result.current).toBe(first.result.current);
  expect(renderHook(useRegionHolidays).result.current).toBe(first.result.current);
  expect(service).toHaveBeenCalledTimes(3);

  const startDate = new Date('2025-09-01T00:00').getTime();
  const schoolYear = { id: 'y', name: '2025/26', startDate, active: true, createdAt: 0 };
  act(() => useAppStore.setState({ schoolYears: [schoolYear], activeSchoolYearId: 'y' }));
  await waitFor(() => expect(first.result.current[0]?.startDate).toBe('2025-11-02'));
});

test('a screen opened after the network is back gets the holidays', async () => {
  useAppStore.setState({ settings: { region: { country: 'DE', subdivision: 'DE-HE' } } });
  service.mockRejectedValue(new Error('offline'));
  renderHook(useRegionHolidays);
  await waitFor(() => expect(service).toHaveBeenCalled());

  service.mockImplementation(answerAutumn);
  const openScreen = () => renderHook(useRegionHolidays).result.current;
  await vi.waitFor(() => expect(openScreen()).not.toEqual([]));
});

test('rotation weeks rest in the holidays, also those of last autumn', async () => {
  const weekRotation = {
    weeks: [
      { id: 'a', name: 'A' },
      { id: 'b', name: 'B' },
    ],
    pattern: ['a', 'b'],
    anchorMonday: '2026-10-26',
    anchorIndex: 0,
    skipHolidayWeeks: true,
  };
  useAppStore.setState({ settings: { region: { country: 'CH' }, weekRotation } });
  const { result } = renderHook(useWeekResolver);
  const monday = new Date('2026-11-09T00:00');
  expect(result.current(monday)).toBe('a');
  await waitFor(() => expect(result.current(monday)).toBe('b'));
});
