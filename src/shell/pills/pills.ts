import {
  BookOpen,
  Brain,
  Coffee,
  FlaskConical,
  type LucideIcon,
  Megaphone,
  Pause,
} from 'lucide-react';
import { formatClock, formatMinutesCompact, minuteOfDay } from '#/data/base/dates.ts';
import { buildDayTimeline, type OverlaidLesson } from '#/data/calendar/dayTimeline.ts';
import { currentLessonAt, nextLessonToday } from '#/data/calendar/lessonsNow.ts';
import {
  FOCUS_BREAK_COLOR,
  type FocusTimerState,
  focusClockMs,
  focusPhasePercent,
  hasFocusRun,
  isFocusBreak,
} from '#/data/device/focusTimerState.ts';
import type { Subject } from '#/data/model/records.ts';
import type { Announcement } from './announcementService.ts';

export type PillId = 'demo' | 'announcement' | 'lesson' | 'pause' | 'focus';

export interface StatusPill {
  id: PillId;
  icon: LucideIcon;
  /** Defaults to the theme's colour. */
  color?: string;
  title: string;
  /** The second line. */
  remaining: string;
  /** The progress, 0 to 100. */
  pct: number;
  /** Where a tap on the text leads. */
  to?: string;
}

/** The first one present is expanded, unless the pupil has chosen another or collapsed all. */
const PILL_PRIORITY: readonly PillId[] = ['demo', 'announcement', 'lesson', 'pause', 'focus'];

const BREAK_PILL_COLOR = '#0ea5e9';

export const DEMO_PILL: StatusPill = {
  id: 'demo',
  icon: FlaskConical,
  color: 'var(--hue-violet)',
  title: 'Demo-Modus aktiv',
  remaining: 'Beenden',
  pct: 100,
};

export function announcementPill({ message }: Announcement): StatusPill {
  const remaining = 'Ankündigung';
  return { id: 'announcement', icon: Megaphone, title: message, remaining, pct: 100 };
}

/** The running lesson, or the break before the next one. `lessons` are those of that day. */
export function schoolPill(
  lessons: OverlaidLesson[],
  subjects: Subject[],
  date: Date,
): StatusPill | null {
  const current = currentLessonAt(lessons, subjects, date);
  if (!current) return breakPill(lessons, subjects, date);

  const { subject, remainingMin, progressPct } = current;
  return {
    id: 'lesson',
    icon: BookOpen,
    color: subject.color,
    title: subject.name,
    remaining: `noch ${formatMinutesCompact(remainingMin)}`,
    pct: progressPct,
    to: `/noten/${subject.id}`,
  };
}

function breakPill(lessons: OverlaidLesson[], subjects: Subject[], date: Date): StatusPill | null {
  const minute = minuteOfDay(date);
  const pause = buildDayTimeline(lessons, subjects, date).find(
    ({ kind, start, end }) => kind === 'break' && start <= minute && minute < end,
  );
  const next = nextLessonToday(lessons, subjects, date);
  if (!pause || !next) return null;

  const minutesLeft = Math.ceil(next.startsInMin);
  return {
    id: 'pause',
    icon: Coffee,
    color: BREAK_PILL_COLOR,
    title: next.subject.name,
    remaining: minutesLeft < 60 ? `in ${minutesLeft} min` : `${next.lesson.start} Uhr`,
    pct: ((minute - pause.start) / pause.durationMin) * 100,
    to: '/einstellungen?section=schedule',
  };
}

/** The run of the focus timer, also while it pauses. */
export function focusPill(
  state: FocusTimerState,
  subjects: Subject[],
  time: number,
): StatusPill | null {
  if (!hasFocusRun(state)) return null;

  const subject = subjects.find(({ id }) => id === state.subjectId);
  const isBreak = isFocusBreak(state);
  const runningIcon = isBreak ? Coffee : Brain;
  return {
    id: 'focus',
    icon: state.running ? runningIcon : Pause,
    color: isBreak ? FOCUS_BREAK_COLOR : subject?.color,
    title: subject?.name ?? 'Freies Lernen',
    remaining: formatClock(focusClockMs(state, time)),
    pct: focusPhasePercent(state, time),
    to: '/lernen/fokus',
  };
}

/** What the pupil chose: a pill, or to collapse all. Null before the first choice. */
export type PillChoice = PillId | 'none' | null;

export function expandedPill(pills: StatusPill[], choice: PillChoice): PillId | null {
  if (choice === 'none') return null;
  const isThere = (id: PillId) => pills.some((pill) => pill.id === id);
  if (choice && isThere(choice)) return choice;
  return PILL_PRIORITY.find(isThere) ?? null;
}
