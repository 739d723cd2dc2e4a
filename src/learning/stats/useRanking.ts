import { useEffect, useReducer, useState } from 'react';
import { useStudyStreak } from '#/data/hooks/useStudyStreak.ts';
import { useToday } from '#/data/hooks/useToday.ts';
import type { StudyLeaderboardEntry } from '#/data/services/leaderboardService.ts';
import { useAppStore } from '#/data/store/store.ts';
import type { StudyPeriod } from '#/data/study/studyPeriods.ts';
import { useOnReturn } from '#/shell/hooks/useOnReturn.ts';
import { refreshRanking } from './rankingService.ts';

const REFRESH_MS = 300_000;

/** The rows stay until the next response replaces them, and are null after a failed request. */
export function useRanking(userId: string, period: StudyPeriod) {
  const today = useToday();
  const streak = useStudyStreak(today).days;
  const sessions = useAppStore((state) => state.focusSessions);
  const name = useAppStore((state) => state.settings?.name);
  const friendIds = useAppStore((state) => state.friends.map((friend) => friend.userId).join());
  const [round, refresh] = useReducer((count: number) => count + 1, 0);
  const [rows, setRows] = useState<StudyLeaderboardEntry[] | null>([]);
  const [isLoading, setIsLoading] = useState(true);

  // biome-ignore lint/correctness/useExhaustiveDependencies: the service reads them from the store
  useEffect(() => {
    let isCurrent = true;
    setIsLoading(true);
    refreshRanking(useAppStore.getState(), userId, period, streak)
      .then((ranked) => isCurrent && setRows(ranked))
      .catch((error) => {
        console.warn('Leaderboard refresh failed:', error);
        if (isCurrent) setRows(null);
      })
      .finally(() => isCurrent && setIsLoading(false));
    return () => {
      isCurrent = false;
    };
  }, [userId, period, streak, sessions, name, friendIds, today, round]);

  useEffect(() => {
    const timer = setInterval(() => document.hidden || refresh(), REFRESH_MS);
    addEventListener('online', refresh);
    return () => {
      clearInterval(timer);
      removeEventListener('online', refresh);
    };
  }, []);
  useOnReturn(refresh);

  return { rows, isLoading, refresh };
}
