import { useMemo } from 'react';
import { reviewTimes } from '../decks/leitner.ts';
import { useAppStore } from '../store/store.ts';
import { longestStreak, sessionsOfAllYears, streakUpTo, studyDays } from '../study/streaks.ts';

export interface StudyStreak {
  days: number;
  /** The longest streak so far. */
  record: number;
}

/** From the focus sessions of all school years and the reviews of all flashcards. */
export function useStudyStreak(today: number): StudyStreak {
  const focusSessions = useAppStore(sessionsOfAllYears);
  const flashcards = useAppStore((state) => state.flashcards);
  const reviewDays = useAppStore((state) => state.settings?.reviewDays);
  return useMemo(() => {
    // The days are sorted only once for both streaks: a pupil can have thousands of cards.
    const days = studyDays(focusSessions, reviewTimes(flashcards, reviewDays));
    return { days: streakUpTo(today, days), record: longestStreak(days) };
  }, [focusSessions, flashcards, reviewDays, today]);
}
