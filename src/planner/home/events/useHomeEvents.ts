import { useMemo } from 'react';
import { dayKeyToMs, dayStartMs } from '#/data/base/dates.ts';
import { useDayResolver } from '#/data/hooks/useDayResolver.ts';
import type { StudyStreak } from '#/data/hooks/useStudyStreak.ts';
import type { Holiday } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useGradingSettings } from '#/grades/hooks/useGradingSettings.ts';
import { useHomeworkOffers } from '../../tasks/useHomeworkOffers.ts';
import { isHolidayOn } from '../holidays/holidayMode.ts';
import { dueCardCounts, openExcusesOf } from './eventInputs.ts';
import { buildHomeEvents } from './homeEvents.ts';
import type { HomeEvent, HomeEventInput } from './homeEventTypes.ts';
import { usePromptInputs } from './usePromptInputs.ts';
import { useLiveFriends } from './useSocialSources.ts';

export interface HomeEventSources
  extends Pick<HomeEventInput, 'friendRequests' | 'classJoinRequests' | 'showsAllHomework'> {
  now: Date;
  /** The running or the next holidays. */
  holiday: Holiday | null;
  streak: StudyStreak;
}

/** Each input is only computed again when what it reads has changed. */
export function useHomeEvents(sources: HomeEventSources): HomeEvent[] {
  const { now, holiday, streak, friendRequests, classJoinRequests, showsAllHomework } = sources;
  const grading = useGradingInputs();
  const dueCards = useDueCardCounts(now);
  const resolveDay = useDayResolver();
  const prompts = usePromptInputs(now);
  const liveFriends = useLiveFriends(now);
  const homeworkOffers = useHomeworkOffers(dayStartMs(now));
  const deckShares = useAppStore((state) => state.incomingDeckShares);
  const absences = useAppStore((state) => state.absences);
  const openExcuses = useMemo(() => openExcusesOf(absences), [absences]);

  return useMemo(() => {
    const input: HomeEventInput = {
      ...grading,
      ...dueCards,
      resolveDay,
      ...prompts,
      // The second upper-school year begins with the summer holidays, but the pupil is asked about
      // its courses only after them.
      courseStep: isHolidayOn(holiday, now) ? null : prompts.courseStep,
      streakDays: streak.days,
      streakRecord: streak.record,
      nextHoliday: holiday && { name: holiday.name, date: dayKeyToMs(holiday.startDate) },
      liveFriends,
      friendRequests,
      classJoinRequests,
      deckShares,
      homeworkOffers,
      showsAllHomework,
      absences,
      openExcuses,
    };
    return buildHomeEvents(input, now.getTime());
  }, [
    grading,
    dueCards,
    resolveDay,
    prompts,
    streak,
    holiday,
    liveFriends,
    friendRequests,
    classJoinRequests,
    deckShares,
    homeworkOffers,
    showsAllHomework,
    absences,
    openExcuses,
    now,
  ]);
}

function useGradingInputs() {
  const grades = useAppStore((state) => state.grades);
  const subjects = useAppStore((state) => state.subjects);
  const { config, digits } = useGradingSettings();
  return useMemo(() => ({ grades, subjects, config, digits }), [grades, subjects, config, digits]);
}

function useDueCardCounts(now: Date) {
  const flashcards = useAppStore((state) => state.flashcards);
  const decks = useAppStore((state) => state.decks);
  const subjects = useAppStore((state) => state.subjects);
  return useMemo(
    () => dueCardCounts(flashcards, decks, subjects, now.getTime()),
    [flashcards, decks, subjects, now],
  );
}
