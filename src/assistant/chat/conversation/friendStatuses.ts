import { isHoliday } from '#/data/calendar/holidays.ts';
import type { Holiday } from '#/data/model/records.ts';
import type { SchedulePayload } from '#/data/model/schedulePayload.ts';
import type { AppData } from '#/data/store/core/types.ts';
import {
  friendActivityStatus,
  friendStatusText,
  type LearningPresence,
} from '#/social/presence/friendActivity.ts';
import type { FriendStatus } from '../../questions/answer.ts';

export interface FriendSources extends Pick<AppData, 'friends' | 'subjects'> {
  holidays: Holiday[];
  presence: Map<string, LearningPresence>;
  /** Null for a friend who shares no timetable; missing until that is known. */
  schedules: Map<string, SchedulePayload | null>;
}

export function friendStatusesForAssistant(sources: FriendSources, now: Date): FriendStatus[] {
  return sources.friends.map(({ userId, displayName, avatarUrl }) => ({
    userId,
    name: displayName,
    status: statusOf(userId, sources, now),
    avatarUrl,
  }));
}

function statusOf(userId: string, sources: FriendSources, now: Date): string {
  const timetable = sources.schedules.get(userId);
  const activity = friendActivityStatus({
    presence: sources.presence.get(userId),
    schedule: timetable,
    mySubjects: sources.subjects,
    now,
    isHoliday: isHoliday(now, sources.holidays),
  });
  if (activity.kind !== 'free') return friendStatusText(activity, now).text;
  if (timetable === null) return 'teilt keinen Stundenplan';
  return timetable ? 'hat gerade keinen Unterricht' : 'Stundenplan wird noch geladen';
}
