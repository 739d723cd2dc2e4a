import { useMemo } from 'react';
import { now as currentTime } from '#/data/base/clock.ts';
import { MINUTE_MS } from '#/data/base/dates.ts';
import { schoolHolidaysOf } from '#/data/calendar/holidays.ts';
import { useActiveSchoolYear } from '#/data/hooks/useActiveSchoolYear.ts';
import { DEFAULT_SETTINGS } from '#/data/model/settings.ts';
import { useAppStore } from '#/data/store/store.ts';
import { resolveGradingSystem } from '#/data/subjects/gradeScales.ts';
import { useGradingSettings } from '#/grades/hooks/useGradingSettings.ts';
import { updateFocusTimer } from '#/learning/focus/focusTimer.ts';
import { useNow } from '#/shell/hooks/useNow.ts';
import { friendStatusText } from '#/social/presence/friendActivity.ts';
import { useFriendActivities } from '#/social/presence/useFriendActivities.ts';
import { useEntryContext } from '../../quickEntry/useEntryContext.ts';
import { commandedTimer, type TimerCommand } from '../engine/searchCommands.ts';
import { buildSearchIndex } from '../engine/searchIndex.ts';
import type { SearchContext } from '../engine/searchLine.ts';
import type { SearchFriend } from '../engine/searchResult.ts';

/** What the search needs beside a text. Returns the same object until one of its parts changes. */
export function useSearchContext(): SearchContext {
  const entry = useEntryContext();
  const { subjects, lessons, lessonChanges, allYearAbsences, holidays, resolveWeek } = entry;
  const tasks = useAppStore((state) => state.tasks);
  const grades = useAppStore((state) => state.grades);
  const decks = useAppStore((state) => state.decks);
  const flashcards = useAppStore((state) => state.flashcards);
  const settings = useAppStore((state) => state.settings ?? DEFAULT_SETTINGS);
  const setSettings = useAppStore((state) => state.setSettings);
  const friends = useFriendsWithStatus();
  const schoolYear = useActiveSchoolYear();
  const { config, digits } = useGradingSettings();
  const system = resolveGradingSystem(schoolYear, subjects, settings);
  const activeTerm = useAppStore((state) => state.activeTerm);
  const term = schoolYear?.oberstufe ? activeTerm : undefined;

  const index = useMemo(
    () =>
      buildSearchIndex({
        tasks,
        grades,
        subjects,
        lessons,
        lessonChanges,
        allYearAbsences,
        resolveWeek,
        decks,
        flashcards,
        holidays: schoolHolidaysOf(holidays),
        friends,
        config,
        digits,
        term,
      }),
    [
      tasks,
      grades,
      subjects,
      lessons,
      lessonChanges,
      allYearAbsences,
      resolveWeek,
      decks,
      flashcards,
      holidays,
      friends,
      config,
      digits,
      term,
    ],
  );
  return useMemo(
    () => ({ ...entry, index, system, config, settings, setSettings, startTimer }),
    [entry, index, system, config, settings, setSettings],
  );
}

function useFriendsWithStatus(): SearchFriend[] {
  const friends = useAppStore((state) => state.friends);
  const now = useNow(MINUTE_MS);
  const activities = useFriendActivities(now);
  return useMemo(
    () =>
      friends.map((friend) => {
        const activity = activities.get(friend.userId);
        return { ...friend, status: activity ? friendStatusText(activity, now).short : '' };
      }),
    [friends, activities, now],
  );
}

function startTimer(command: TimerCommand): void {
  updateFocusTimer((state) => commandedTimer(state, command, currentTime()));
}
