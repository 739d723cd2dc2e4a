import type { StudyLeaderboardEntry } from '#/data/services/leaderboardService.ts';
import type { StudyPeriod } from '#/data/study/studyPeriods.ts';

export const LEADERBOARD_PERIODS: { value: StudyPeriod; label: string; titleWord: string }[] = [
  { value: 'today', label: 'Heute', titleWord: 'heute' },
  { value: 'week', label: 'Woche', titleWord: 'der Woche' },
  { value: 'month', label: 'Monat', titleWord: 'dieses Monats' },
  { value: 'year', label: 'Schuljahr', titleWord: 'des Schuljahres' },
];

export const MEDAL_COLORS = ['#f59e0b', '#94a3b8', '#b45309'];

/** The longest time first. */
export function rankEntries(
  fetched: StudyLeaderboardEntry[],
  own: StudyLeaderboardEntry,
): StudyLeaderboardEntry[] {
  const rows = fetched.map((row) =>
    row.userId === own.userId
      ? {
          ...row,
          // The pupil's fetched total and the one on this device may each be outdated.
          totalMs: Math.max(row.totalMs, own.totalMs),
          streak: own.streak,
          avatarUrl: row.avatarUrl ?? own.avatarUrl,
        }
      : row,
  );
  if (!rows.some(({ userId }) => userId === own.userId)) rows.push(own);
  return rows.sort((a, b) => b.totalMs - a.totalMs);
}
