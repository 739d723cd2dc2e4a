import { afterEach, expect, test, vi } from 'vitest';
import { now, setClock } from '#/data/base/clock.ts';
import { publishDailyStudy } from '#/data/services/leaderboardService.ts';
import type { AppData } from '#/data/store/core/types.ts';
import { studyDayKey } from '#/data/study/studyPeriods.ts';
import { buildFocusSession } from '#/testing/buildRecords.ts';
import { publishChangedStudy, refreshRanking } from './rankingService.ts';

vi.mock('#/data/services/leaderboardService.ts', () => ({
  fetchWeeklyLeaderboard: async () => [],
  publishWeeklyStudy() {},
  publishDailyStudy: vi.fn(),
}));
vi.mock('#/data/services/profileService.ts', () => ({ getOrCreateMyProfile: async () => null }));

const appWith = (focusSessions: AppData['focusSessions']) =>
  ({
    focusSessions,
    allFocusSessions: [],
    flashcards: [],
    friends: [],
  }) as Partial<AppData> as AppData;

afterEach(() => setClock(null));

test('once the only session of a day is deleted, the account that published the day sends 0 ms for it', async () => {
  const publishedAfter = async (focusSessions: AppData['focusSessions'], userId = 'mia') => {
    await refreshRanking(appWith(focusSessions), userId, 'week', 0);
    return vi.mocked(publishDailyStudy).mock.lastCall?.[0];
  };
  const dayKey = studyDayKey(now());
  const session = buildFocusSession(now(), 180);
  await publishedAfter([session]);
  expect(await publishedAfter([])).toEqual([{ dayKey, totalMs: 0 }]);
  await publishedAfter([session]);
  expect(await publishedAfter([], 'lena')).toEqual([]);
});

test('study time is published when it changes or a new week begins, and never taken back for last year', async () => {
  const publish = async (app: AppData) => {
    vi.mocked(publishDailyStudy).mockClear();
    await publishChangedStudy(app, 'mia');
    return vi.mocked(publishDailyStudy).mock.lastCall?.[0];
  };
  // A Sunday.
  const lastDay = new Date(2026, 7, 30, 12).getTime();
  setClock(lastDay);
  const app = appWith([buildFocusSession(lastDay, 35)]);
  expect(await publish(app)).toHaveLength(1);
  expect(await publish(app)).toBeUndefined();
  setClock(new Date(2026, 7, 31, 12).getTime());
  expect(await publish(app)).toHaveLength(1);
  setClock(new Date(2026, 8, 1, 12).getTime());
  expect(await publish(app)).toEqual([]);
});
