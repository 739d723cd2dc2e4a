import { cardReviewsAsSessions } from '#/data/decks/leitner.ts';
import type { Flashcard, FocusSession } from '#/data/model/records.ts';
import { recentWeeksHeatmap } from '#/data/study/heatmap.ts';
import { currentStudyStreak, longestStudyStreak } from '#/data/study/streaks.ts';
import type { WidgetData } from './widgetData.ts';

const WIDGET_HEATMAP_WEEKS = 20;

export function buildWidgetStreak(
  sessions: FocusSession[],
  flashcards: Flashcard[],
  reviewDays: string[],
  now: Date,
): WidgetData['streak'] {
  const reviews = cardReviewsAsSessions(flashcards, reviewDays);
  const reviewTimes = reviews.map(({ startedAt }) => startedAt);
  const studied = [...sessions, ...reviews];
  const cells = recentWeeksHeatmap(sessions, reviewTimes, WIDGET_HEATMAP_WEEKS, now.getTime());
  return {
    streakDays: currentStudyStreak(studied, now.getTime()),
    longestStreak: longestStudyStreak(studied),
    isTodayActive: cells.some(({ isToday, level }) => isToday && level > 0),
    heatmapLevels: cells.map(({ level }) => level),
  };
}
