import type { FocusMode, Subject } from '#/data/model/records.ts';
import type { SchedulePayload } from '#/data/model/schedulePayload.ts';
import { findSubjectByName } from '#/data/subjects/findSubject.ts';
import { friendScheduleNow } from './friendSchedule.ts';

/** A focus session that a pupil shares while it runs. */
export interface LearningPresence {
  userId: string;
  subject?: string;
  subjectColor?: string;
  mode: FocusMode;
  startedAt: number;
  /** The last heartbeat. */
  lastSeenAt: number;
}

/** What somebody does right now; `until` is a time such as 08:45. */
export type FriendActivity =
  | { kind: 'studying'; subject?: string; color?: string; mode: FocusMode; startedAt: number }
  | {
      kind: 'lesson';
      subject: string;
      color?: string;
      until: string;
      remainingMin: number;
      progressPct: number;
    }
  | { kind: 'break'; until: string; remainingMin: number; nextSubject?: string }
  | { kind: 'free' };

export interface ActivityInput {
  presence?: LearningPresence;
  schedule?: SchedulePayload | null;
  mySubjects: Subject[];
  now: Date;
  isHoliday: boolean;
}

interface FriendStatus {
  text: string;
  short: string;
  /** The value of `--tone`, from which the kit's styles derive a readable colour for text. */
  color?: string;
}

/** A heartbeat comes every 30 seconds. After three missing ones, the session counts as over. */
const PRESENCE_FRESH_MS = 90_000;

export const BREAK_STATUS_COLOR = 'rgb(var(--ink-400))';
const PRIMARY_COLOR = 'var(--theme-primary)';

export function isPresenceFresh(presence: LearningPresence, now: Date): boolean {
  return now.getTime() - presence.lastSeenAt < PRESENCE_FRESH_MS;
}

/** A running focus session takes precedence over the timetable. */
export function friendActivityStatus(input: ActivityInput): FriendActivity {
  const { presence, mySubjects, now } = input;
  if (presence && isPresenceFresh(presence, now)) {
    const { subject, mode, startedAt } = presence;
    const color = subjectColorByName(subject, mySubjects, presence.subjectColor);
    return { kind: 'studying', subject, color, mode, startedAt };
  }

  const moment = friendScheduleNow(input.schedule, now, input.isHoliday);
  if (!moment) return { kind: 'free' };
  if (moment.kind === 'break') return { ...moment, nextSubject: moment.nextSubject.name };

  const { lesson, ...progress } = moment;
  const { name, color } = lesson.subject;
  return {
    ...progress,
    subject: name,
    color: subjectColorByName(name, mySubjects, color),
    until: lesson.end,
  };
}

/** A friend's "Mathe" gets the colour of the pupil's own "Mathematik". */
function subjectColorByName(
  name: string | undefined,
  mySubjects: Subject[],
  fallback?: string,
): string | undefined {
  return findSubjectByName(name, mySubjects)?.color ?? fallback;
}

export function friendStatusText(activity: FriendActivity, now: Date): FriendStatus {
  switch (activity.kind) {
    case 'studying': {
      const subject = activity.subject || 'Allgemein';
      const minutes = Math.max(0, Math.round((now.getTime() - activity.startedAt) / 60_000));
      return {
        text: `lernt gerade ${subject} · seit ${minutes} min`,
        short: `lernt ${subject}`,
        color: activity.color ?? PRIMARY_COLOR,
      };
    }
    case 'lesson':
      return {
        text: `hat gerade ${activity.subject} · bis ${activity.until}`,
        short: `${activity.subject} bis ${activity.until}`,
        color: activity.color ?? PRIMARY_COLOR,
      };
    case 'break': {
      const next = activity.nextSubject ? `, dann ${activity.nextSubject}` : '';
      return {
        text: `hat Pause · bis ${activity.until}${next}`,
        short: `Pause bis ${activity.until}`,
        color: BREAK_STATUS_COLOR,
      };
    }
    case 'free':
      return { text: 'Gerade nichts los', short: '' };
  }
}
