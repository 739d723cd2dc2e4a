import { useEffect, useMemo, useReducer, useSyncExternalStore } from 'react';
import { now } from '#/data/base/clock.ts';
import type { FocusTimerState } from '#/data/device/focusTimerState.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useGradingSettings } from '#/grades/hooks/useGradingSettings.ts';
import { type FocusTarget, type FocusTargetIds, focusTarget } from './focusTarget.ts';
import { getFocusTimerState, subscribeFocusTimer } from './focusTimer.ts';
import { FOCUS_TICK_MS } from './timerRun.ts';

/** Renders when the timer is started, stopped or set, or its phase ends, not as time passes. */
export function useFocusTimer(): FocusTimerState {
  return useSyncExternalStore(subscribeFocusTimer, getFocusTimerState);
}

/** Renders four times a second while the timer runs on a visible page: keep the caller small. */
export function useFocusTimerNow(): number {
  const { running } = useFocusTimer();
  const [, render] = useReducer((count: number) => count + 1, 0);
  useEffect(() => {
    if (!running) return;
    render();
    const timer = setInterval(() => document.hidden || render(), FOCUS_TICK_MS);
    return () => clearInterval(timer);
  }, [running]);
  return now();
}

export function useFocusTarget({ subjectId, gradeId }: FocusTargetIds): FocusTarget {
  const subjects = useAppStore((state) => state.subjects);
  const grades = useAppStore((state) => state.allYearGrades);
  const { config } = useGradingSettings();
  return useMemo(
    () => focusTarget({ subjectId, gradeId }, subjects, grades, config),
    [subjectId, gradeId, subjects, grades, config],
  );
}
