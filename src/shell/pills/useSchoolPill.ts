import { useMemo } from 'react';
import { useTaughtLessons } from '#/data/hooks/useTaughtLessons.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useNow } from '../hooks/useNow.ts';
import { type StatusPill, schoolPill } from './pills.ts';

const PILL_CLOCK_MS = 15_000;

/** The pill of the lesson or break that is on now. */
export function useSchoolPill(): StatusPill | null {
  const date = useNow(PILL_CLOCK_MS);
  const lessons = useTaughtLessons(date);
  const subjects = useAppStore((state) => state.subjects);
  return useMemo(() => schoolPill(lessons, subjects, date), [lessons, subjects, date]);
}
