import { expect, test, vi } from 'vitest';
import { now } from '#/data/base/clock.ts';
import { publishDailyStudy } from '#/data/services/leaderboardService.ts';
import type { AppData } from '#/data/store/core/types.ts';
import { studyDayKey } from '#/data/study/studyPeriods.ts';
import { buildFocusSession } from '#/testing/buildRecords.ts';
import { refreshRanking } from './rankingService.ts';

vi.mock('#/data/services/leaderboardService.ts', () => ({
  fetchWeeklyLeaderboard: async () => [],
  publishWeeklyStudy() {},
  publishDailyStudy: vi.fn(),
}));
vi.mock('#/data/services/profileService.ts', () => ({ getOrCreateMyProfile: async () => null }));

test('once the only session of a day is deleted, the account that published the day sends 0 ms for it', async () => {
  const publishedAfter = async (focusSessions: AppData['focusSessions'], userId = 'mia') => {
    const app = { focusSessions, allFocusSessions: [], friends: [] } as Partial<AppData>;
    await refreshRanking(app as AppData, userId, 'week', 0);
    return vi.mocked(publishDailyStudy).mock.lastCall?.[0];
  };
  const dayKey = studyDayKey(now());
  await publishedAfter([buildFocusSession(now(), 180)]);
  expect(await publishedAfter([])).toEqual([{ dayKey, totalMs: 0 }]);
  expect(await publishedAfter([], 'lena')).toEqual([]);
});
