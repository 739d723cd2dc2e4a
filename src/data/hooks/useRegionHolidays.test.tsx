import { act, renderHook, waitFor } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { buildHoliday } from '#/testing/buildRecords.ts';
import { now, setClock } from '../base/clock.ts';
import { db } from '../clients/database.ts';
import { readStoredHolidays } from '../services/holidayService.ts';
import type { AppData } from '../store/core/types.ts';
import { useIsHoliday, useRegionHolidays } from './useRegionHolidays.ts';
import { useWeekResolver } from './useWeekResolver.ts';

type ShownState = Pick<AppData, 'schoolYears' | 'activeSchoolYearId'> & { settings: object | null };

const { useAppStore } = await vi.hoisted(async () => {
  const { create } = await import('zustand');
  const initial: ShownState = { settings: null, schoolYears: [], activeSchoolYearId: null };
  return { useAppStore: create(() => initial) };
});
vi.mock('../store/store.ts', () => ({ useAppStore }));

const service = vi.fn<(address: string) => Promise<Response>>();

/** Responds with one week of school holidays in autumn of the requested year. */
async function answerAutumn(address: string): Promise<Response> {
  if (address.includes('/PublicHolidays')) return Response.json([]);
  const year = new URL(address).searchParams.get('validFrom')?.slice(0, 4);
  return Response.json([
    { id: `autumn-${year}`, startDate: `${year}-11-02`, endDate: `${year}-11-08` },
  ]);
}

/** Renders a screen whose six requests (three years, two kinds) fail. Later requests succeed. */
async function failFor(subdivision: string) {
  useAppStore.setState({ settings: { region: { country: 'DE', subdivision } } });
  service.mockRejectedValue(new Error('offline'));
  const screen = renderHook(useRegionHolidays);
  await expect.poll(() => service).toHaveBeenCalledTimes(6);
  // When this timer ends, the hook has handled the failures.
  await new Promise((done) => setTimeout(done));
  service.mockImplementation(answerAutumn);
  return screen;
}

beforeEach(async () => {
  setClock(new Date('2027-01-11T10:00').getTime());
  useAppStore.setState(useAppStore.getInitialState());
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
  expect(service).toHaveBeenCalledTimes(6);

  const startDate = new Date('2025-09-01T00:00').getTime();
  const schoolYear = { id: 'y', name: '2025/26', startDate, active: true, createdAt: 0 };
  act(() => useAppStore.setState({ schoolYears: [schoolYear], activeSchoolYearId: 'y' }));
  await waitFor(() => expect(first.result.current[0]?.startDate).toBe('2025-11-02'));
});

test('the stored holidays are shown until the service has responded', async () => {
  const stored = buildHoliday('Herbstferien', '2026-10-19', '2026-10-31');
  await db.holidays.put({ ...stored, cacheKey: 'DE-BE:2026' });
  const network = Promise.withResolvers<void>();
  service.mockImplementation((address) => network.promise.then(() => answerAutumn(address)));
  useAppStore.setState({ settings: { region: { country: 'DE', subdivision: 'DE-BE' } } });

  const { result } = renderHook(useRegionHolidays);
  await waitFor(() => expect(result.current).toMatchObject([{ startDate: '2026-10-19' }]));
  network.resolve();
  await waitFor(() => expect(result.current[0].startDate).toBe('2026-11-02'));
});

test('public holidays are free days even if the school holidays cannot be loaded, and are stored', async () => {
  useAppStore.setState({ settings: { region: { country: 'DE', subdivision: 'DE-SN' } } });
  service.mockImplementation(async (address) => {
    if (!address.includes('/PublicHolidays')) throw new Error('offline');
    const year = new URL(address).searchParams.get('validFrom')?.slice(0, 4);
    return Response.json([{ id: 'may', startDate: `${year}-05-01`, endDate: `${year}-05-01` }]);
  });
  const labourDay = new Date('2026-05-01T08:00');
  const online = renderHook(() => useIsHoliday(labourDay));
  await waitFor(() => expect(online.result.current).toBe(true));

  service.mockRejectedValue(new Error('offline'));
  const stored = await readStoredHolidays({ country: 'DE', subdivision: 'DE-SN' }, 2026, 2026);
  expect(stored).toMatchObject([{ id: 'public-DE-SN:2026-may', startDate: '2026-05-01' }]);
});

test('after a failure, screens that open within a minute do not load the holidays again', async () => {
  await failFor('DE-HE');
  const reads = vi.spyOn(db.holidays, 'where');
  renderHook(useRegionHolidays);
  expect(reads).not.toHaveBeenCalled();

  setClock(now() + 60_000);
  const { result } = renderHook(useRegionHolidays);
  await waitFor(() => expect(result.current).toHaveLength(3));
});

test('an open screen loads the missing holidays when the network is back', async () => {
  const stored = buildHoliday('Herbstferien', '2026-10-17', '2026-10-31');
  await db.holidays.put({ ...stored, cacheKey: 'DE-NW:2026' });
  const { result } = await failFor('DE-NW');
  dispatchEvent(new Event('online'));
  await waitFor(() => expect(result.current).toHaveLength(3));
});

test("last autumn's holiday weeks do not advance the rotation weeks", async () => {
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
