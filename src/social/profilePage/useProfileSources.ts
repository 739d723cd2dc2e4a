import { useCallback, useEffect, useMemo, useState } from 'react';
import { addDays, isoLocal } from '#/data/base/dates.ts';
import { useStoredFocusTimer } from '#/data/hooks/useStoredFocusTimer.ts';
import { type StudyStreak, useStudyStreak } from '#/data/hooks/useStudyStreak.ts';
import type { SchedulePayload } from '#/data/model/schedulePayload.ts';
import { fetchDailyTotals } from '#/data/services/leaderboardService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { sessionsOfAllYears } from '#/data/study/streaks.ts';
import { type DailyTotal, dailyStudyTotals } from '#/data/study/studyTotals.ts';
import { applyAppearance } from '#/shell/appearance/appearance.ts';
import { setLookOverride } from '#/shell/appearance/lookOverride.ts';
import {
  buildProfileLook,
  fetchProfileLook,
  type ProfileLook,
} from '#/shell/appearance/profileLook.ts';
import { useIsOnline } from '#/shell/hooks/useIsOnline.ts';
import { useOnReturn } from '#/shell/hooks/useOnReturn.ts';
import {
  activeTimetableSource,
  buildSchedulePayload,
} from '#/timetable/sharing/schedulePayloadService.ts';
import type { LearningPresence } from '../presence/friendActivity.ts';
import { useFriendSchedule } from '../presence/useFriendDetails.ts';
import { usePresenceStore } from '../presence/usePresenceStore.ts';
import { PROFILE_STATS_DAYS } from './studyFigures.ts';

/** The data of a profile page. The pupil's own is read on the device, a friend's in the backend. */
export interface ProfileSources {
  presence: LearningPresence | undefined;
  /** Undefined while it loads, null if there is none to show. */
  timetable: SchedulePayload | null | undefined;
  /** Undefined while they load, null if that failed. */
  totals: DailyTotal[] | null | undefined;
  /** The pupil's own, which also counts flashcards. A friend's is computed from `totals`. */
  streak?: StudyStreak;
}

const NO_TOTALS: DailyTotal[] = [];

/** `today` is local midnight. */
export function useOwnSources(now: Date, today: number): ProfileSources {
  const settings = useAppStore((state) => state.settings);
  const subjects = useAppStore((state) => state.subjects);
  const sessions = useAppStore(sessionsOfAllYears);

  useShownLook(
    useMemo(
      () => settings && { ...buildProfileLook(settings, subjects), own: true },
      [settings, subjects],
    ),
  );
  const totals = useMemo(
    () => dailyStudyTotals(sessions, addDays(today, -PROFILE_STATS_DAYS).getTime()),
    [sessions, today],
  );
  const streak = useStudyStreak(today);
  return { presence: useOwnPresence(now), timetable: useOwnTimetable(), totals, streak };
}

/**
 * The component needs the friend's id as its key, so that late responses never reach another
 * friend's profile. Without an account, the friends are those of the demo, who share nothing.
 */
export function useFriendSources(userId: string, today: number): ProfileSources {
  const isSignedIn = useAppStore((state) => state.authUser !== null);
  const presence = usePresenceStore((state) => state.presence.get(userId));
  const timetable = useFriendSchedule(userId);
  const [look, setLook] = useState<ProfileLook | null>(null);
  const isOnline = useIsOnline();
  const [totals, setTotals] = useState<DailyTotal[] | null>();

  useShownLook(look);
  useEffect(() => {
    if (isSignedIn) void fetchProfileLook(userId).then(setLook);
  }, [isSignedIn, userId]);

  const loadTotals = useCallback(async () => {
    if (!isSignedIn) return;
    const dayKey = (days: number) => isoLocal(addDays(today, days));
    try {
      setTotals(await fetchDailyTotals(userId, dayKey(-PROFILE_STATS_DAYS), dayKey(1)));
    } catch (error) {
      console.warn('fetchDailyTotals error:', error);
      setTotals((known) => known ?? null);
    }
  }, [isSignedIn, userId, today]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a failed request is repeated when the device is online again
  useEffect(() => void loadTotals(), [loadTotals, isOnline]);
  useOnReturn(loadTotals);

  return {
    presence,
    timetable: isSignedIn ? timetable : null,
    totals: isSignedIn ? totals : NO_TOTALS,
  };
}

/** Shows the whole app in the person's look while the profile is open. */
function useShownLook(look: ProfileLook | null): void {
  useEffect(() => {
    if (!look) return;
    showLook(look);
    return () => showLook(null);
  }, [look]);
}

function showLook(look: ProfileLook | null): void {
  setLookOverride(look);
  const { settings } = useAppStore.getState();
  if (settings) applyAppearance(settings);
}

function useOwnPresence(now: Date): LearningPresence | undefined {
  const timer = useStoredFocusTimer();
  const subject = useAppStore((state) => state.subjects.find(({ id }) => id === timer.subjectId));

  if (!timer.running || timer.sessionStart === null) return undefined;
  return {
    userId: 'me',
    subject: subject?.name,
    subjectColor: subject?.color,
    mode: timer.mode,
    startedAt: timer.sessionStart,
    lastSeenAt: now.getTime(),
  };
}

function useOwnTimetable(): SchedulePayload | null | undefined {
  const lessons = useAppStore((state) => state.lessons);
  const [timetable, setTimetable] = useState<SchedulePayload | null>();

  // biome-ignore lint/correctness/useExhaustiveDependencies: the timetable is built again when the lessons change
  useEffect(() => {
    const source = activeTimetableSource(useAppStore.getState());
    if (source) buildSchedulePayload(source).then(setTimetable, () => setTimetable(null));
    else setTimetable(null);
  }, [lessons]);

  return timetable;
}
