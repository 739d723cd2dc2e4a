import { create } from 'zustand';
import type { SchedulePayload } from '#/data/model/schedulePayload.ts';
import type { LearningPresence } from './friendActivity.ts';

interface PresenceState {
  /** Also has sessions whose device no longer reports: check each with `isPresenceFresh`. */
  presence: Map<string, LearningPresence>;
  /** Null for a friend who shares no timetable. */
  schedules: Map<string, SchedulePayload | null>;
  /** The last request for `schedules` has failed. */
  haveSchedulesFailed: boolean;
  /** The friends who get push messages, so that a nudge reaches them; null until it is known. */
  nudgeable: Set<string> | null;
}

/** What the friends share, by user id; `useFriendsPresence` and `useFriendDetails` fill it. */
export const usePresenceStore = create<PresenceState>(() => ({
  presence: new Map(),
  schedules: new Map(),
  haveSchedulesFailed: false,
  nudgeable: null,
}));
