import { useMemo } from 'react';
import { MINUTE_MS } from '#/data/base/dates.ts';
import { useAppStore } from '#/data/store/store.ts';
import { sessionsOfAllYears } from '#/data/study/streaks.ts';
import { weekStartMonday } from '#/data/study/studyPeriods.ts';
import { studyPeriodTotals, weekGoalBars } from '#/data/study/studyTotals.ts';

const DEFAULT_GOAL_MINUTES = 30;

/**
 * The daily goal, and the study time of the week that contains `today` (a local midnight).
 * A new school year can begin within the week, so the sessions of all years count.
 */
export function useStudyWeek(today: number) {
  const sessions = useAppStore(sessionsOfAllYears);
  const goalMinutes = useAppStore(
    (state) => state.settings?.dailyStudyGoalMinutes ?? DEFAULT_GOAL_MINUTES,
  );
  return useMemo(() => {
    const weekStart = weekStartMonday(today);
    return {
      goalMinutes,
      totals: studyPeriodTotals(sessions, weekStart, today),
      bars: weekGoalBars(sessions, weekStart, goalMinutes * MINUTE_MS),
    };
  }, [sessions, goalMinutes, today]);
}
