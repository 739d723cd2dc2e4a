import { now } from '#/data/base/clock.ts';
import { createQueue } from '#/data/base/inOrder.ts';
import type { FocusSession } from '#/data/model/records.ts';
import {
  fetchDailyLeaderboard,
  fetchWeeklyLeaderboard,
  publishDailyStudy,
  publishWeeklyStudy,
  type StudyLeaderboardEntry,
} from '#/data/services/leaderboardService.ts';
import { getOrCreateMyProfile } from '#/data/services/profileService.ts';
import type { AppData } from '#/data/store/core/types.ts';
import { sessionsOfAllYears } from '#/data/study/streaks.ts';
import {
  type StudyPeriod,
  studyPeriodRange,
  studyPeriodStart,
  weekStartMonday,
} from '#/data/study/studyPeriods.ts';
import { type DailyTotal, dailyStudyTotals, focusedMsSince } from '#/data/study/studyTotals.ts';
import { rankEntries } from './leaderboard.ts';

/** Sends totals one after another, so that an older one never arrives after a newer one. */
const inTurn = createQueue();
/** The days published for the user since the app was loaded. */
let published = { userId: '', dayKeys: [] as string[] };

/** Publishes the pupil's totals, then ranks them among those of their friends. */
export async function refreshRanking(
  app: AppData,
  userId: string,
  period: StudyPeriod,
  streak: number,
): Promise<StudyLeaderboardEntry[]> {
  const { settings, myProfile, friends } = app;
  // A week or a month can begin in one school year and end in the next.
  const focusSessions = sessionsOfAllYears(app);
  const profile = await getOrCreateMyProfile(settings?.name).catch(() => null);
  const displayName = profile?.displayName ?? (settings?.name?.trim() || 'Ich');
  const weekStart = weekStartMonday(now());
  await inTurn(async () => {
    await publishWeeklyStudy(
      weekStart,
      focusedMsSince(focusSessions, weekStart),
      displayName,
      streak,
    );
    await publishDailyStudy(totalsToPublish(focusSessions, userId), displayName, streak);
  }).catch((error) => console.warn('publishing the study time failed:', error));

  const ids = [...new Set([userId, ...friends.map((friend) => friend.userId)])];
  const { startKey, endKey } = studyPeriodRange(period);
  const fetched = await (period === 'week'
    ? fetchWeeklyLeaderboard(ids, weekStart)
    : fetchDailyLeaderboard(ids, startKey, endKey));
  const totalMs = focusedMsSince(focusSessions, studyPeriodStart(period));
  const avatarUrl = (profile ?? myProfile)?.avatarUrl;
  return rankEntries(fetched, { userId, displayName, weekStart, totalMs, avatarUrl, streak });
}

/**
 * Adds a total of 0 for `published` days whose sessions were deleted, because the backend would
 * otherwise keep the old total.
 */
function totalsToPublish(sessions: FocusSession[], userId: string): DailyTotal[] {
  const totals = dailyStudyTotals(sessions);
  const studied = new Set(totals.map(({ dayKey }) => dayKey));
  const before = published.userId === userId ? published.dayKeys : [];
  const emptied = before.filter((dayKey) => !studied.has(dayKey));
  published = { userId, dayKeys: [...studied, ...emptied] };
  return [...totals, ...emptied.map((dayKey) => ({ dayKey, totalMs: 0 }))];
}
