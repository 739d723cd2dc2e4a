import { useMemo } from 'react';
import { cardReviewsAsSessions } from '../decks/leitner.ts';
import { useAppStore } from '../store/store.ts';
import { currentStudyStreak, longestStudyStreak, sessionsOfAllYears } from '../study/streaks.ts';

export interface StudyStreak {
  days: number;
  /** The longest streak so far. */
  record: number;
}

/** From the focus sessions of all school years and the reviews of all flashcards. */
export function useStudyStreak(today: number): StudyStreak {
  const focusSessions = useAppStore(sessionsOfAllYears);
  const flashcards = useAppStore((state) => state.flashcards);
  return useMemo(() => {
    const sessions = [...focusSessions, ...cardReviewsAsSessions(flashcards)];
    return { days: currentStudyStreak(sessions, today), record: longestStudyStreak(sessions) };
  }, [focusSessions, flashcards, today]);
}
