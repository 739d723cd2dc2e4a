import { timeToMinutes, weekdayOf } from '#/data/base/dates.ts';
import { lessonRunsInWeek } from '#/data/calendar/weekRotation.ts';
import type { Lesson, Subject } from '#/data/model/records.ts';
import { compareSlots, type LessonSlot, minutesToClock, SCHOOL_WEEKDAYS } from './lessonTimes.ts';

const WEEK_GRID_START_HOUR = 7;
const WEEK_GRID_END_HOUR = 17.5;
const WEEK_GRID_MINUTES = (WEEK_GRID_END_HOUR - WEEK_GRID_START_HOUR) * 60;
const LESSON_MINUTES = 45;
const COMPACT_BELOW_MINUTES = 50;
const LOWEST_TILE_MINUTES = 30;
const FIRST_LESSON = 8 * 60;
const LONGEST_BREAK_MINUTES = 30;
/** A finger that aims at the line of 08:00 often lands above it. */
const TAP_TOLERANCE_MINUTES = 10;

/** The full hours that get a label. */
export const WEEK_GRID_HOURS = [7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17];

/** One tile of the week grid. */
export interface WeekGridEntry extends LessonSlot {
  /** The lesson's `id`, or the `rid` of a `TimetableDraftRow`. */
  id: string;
  title: string;
  color: string;
  room?: string;
  /** Determines the icon; without it, the title does. */
  subject?: Pick<Subject, 'name' | 'short' | 'icon'>;
}

export function lessonsToGridEntries(
  lessons: Lesson[],
  subjects: Subject[],
  weekId: string | null,
): WeekGridEntry[] {
  return lessons.flatMap((lesson) => {
    const { id, weekday, start, end } = lesson;
    const subject = subjects.find((other) => other.id === lesson.subjectId);
    if (!subject || !lessonRunsInWeek(lesson, weekId)) return [];
    const room = lesson.room || subject.room;
    return { id, weekday, start, end, title: subject.name, color: subject.color, room, subject };
  });
}

/** Today, or Monday at the weekend. */
export function defaultReviewWeekday(): number {
  return SCHOOL_WEEKDAYS.includes(weekdayOf()) ? weekdayOf() : 1;
}

/** How far down the column a time is, in percent. */
export function gridPercent(minuteOfDay: number): number {
  return ((minuteOfDay - WEEK_GRID_START_HOUR * 60) / WEEK_GRID_MINUTES) * 100;
}

/**
 * The part of a lesson that its column shows, in minutes of the day. Lessons outside the grid's
 * hours are shown at its edge: otherwise, they could never be opened again.
 */
function shownPart({ start, end }: LessonSlot) {
  const [first, last] = [WEEK_GRID_START_HOUR * 60, WEEK_GRID_END_HOUR * 60];
  return {
    start: Math.min(Math.max(timeToMinutes(start), first), last - LOWEST_TILE_MINUTES),
    end: Math.max(Math.min(timeToMinutes(end), last), first + LOWEST_TILE_MINUTES),
  };
}

export function tilePlace(slot: LessonSlot) {
  const { start, end } = shownPart(slot);
  const minutes = Math.max(0, end - start);
  return {
    topPercent: gridPercent(start),
    heightPercent: (minutes / WEEK_GRID_MINUTES) * 100,
    isCompact: minutes < COMPACT_BELOW_MINUTES,
  };
}

/** Lessons at the same time share the width of their day, from left to right. */
export function sideBySide<Slot extends LessonSlot>(slots: Slot[]) {
  const placed: { slot: Slot; lane: number; laneCount: number }[] = [];
  // Lessons that overlap form a group. Its lanes are strips of the day's column, side by side, and
  // `laneEnds` holds when the last lesson of each lane ends.
  let group: typeof placed = [];
  let laneEnds: number[] = [];
  for (const slot of slots.toSorted(compareSlots)) {
    const { start, end } = shownPart(slot);
    if (laneEnds.every((laneEnd) => laneEnd <= start)) {
      group = [];
      laneEnds = [];
    }
    const free = laneEnds.findIndex((laneEnd) => laneEnd <= start);
    const lane = free === -1 ? laneEnds.length : free;
    // A lesson that ends before it starts has a tile, too. It counts as a minute long, so that a
    // lesson at the same time does not cover it.
    laneEnds[lane] = Math.max(end, start + 1);
    const place = { slot, lane, laneCount: 0 };
    group.push(place);
    placed.push(place);
    for (const member of group) member.laneCount = laneEnds.length;
  }
  return placed;
}

/** The number of school lessons: a double lesson counts as two, a short one as one. */
export function lessonCount(slots: LessonSlot[]): number {
  const periods = (slot: LessonSlot) => Math.round(lengthInMinutes(slot) / LESSON_MINUTES);
  return slots.reduce((sum, slot) => sum + Math.max(1, periods(slot)), 0);
}

/**
 * The lesson that a tap proposes; `depth` is 0 at the column's top and 1 at its bottom. If a lesson
 * of another day starts near the tap, the new one starts at the same time. Otherwise, it starts
 * when the lesson above ends, or, if that is long before the tap, at 07:15, 08:00, 08:45 …
 */
export function slotAtDepth(weekday: number, depth: number, week: LessonSlot[]): LessonSlot {
  const aimed = WEEK_GRID_START_HOUR * 60 + depth * WEEK_GRID_MINUTES;
  const day = week.filter((slot) => slot.weekday === weekday);
  const below = startsOf(day).filter((start) => start >= aimed);
  const minute = Math.min(aimed + TAP_TOLERANCE_MINUTES, ...below.map((start) => start - 1));
  const end = Math.max(0, ...endsOf(day).filter((other) => other <= minute));
  const isTapped = (start: number) => start <= minute && minute < start + LESSON_MINUTES;

  const tapped = [end, ...startsOf(week)].filter((start) => start >= end && isTapped(start));
  if (tapped.length > 0) return slotFrom(weekday, startAfter(Math.max(...tapped), week));
  const steps = Math.max(-1, Math.floor((minute - FIRST_LESSON) / LESSON_MINUTES));
  return slotFrom(weekday, Math.max(end, FIRST_LESSON + steps * LESSON_MINUTES));
}

/** The lesson proposed to keyboard users, who point at no time: after the day's last. */
export function slotAfter(weekday: number, week: LessonSlot[]): LessonSlot {
  const ends = endsOf(week.filter((slot) => slot.weekday === weekday));
  const start = ends.length > 0 ? startAfter(Math.max(...ends), week) : FIRST_LESSON;
  return slotFrom(weekday, Math.min(start, WEEK_GRID_END_HOUR * 60 - LESSON_MINUTES));
}

/** The next start of any day's lesson within `LONGEST_BREAK_MINUTES` after `end`, else `end`. */
function startAfter(end: number, week: LessonSlot[]): number {
  const starts = startsOf(week).filter(
    (start) => start >= end && start <= end + LONGEST_BREAK_MINUTES,
  );
  return starts.length > 0 ? Math.min(...starts) : end;
}

function startsOf(slots: LessonSlot[]): number[] {
  return slots.map(({ start }) => timeToMinutes(start));
}

function endsOf(slots: LessonSlot[]): number[] {
  return slots.map(({ end }) => timeToMinutes(end));
}

function slotFrom(weekday: number, minute: number): LessonSlot {
  return { weekday, start: minutesToClock(minute), end: minutesToClock(minute + LESSON_MINUTES) };
}

function lengthInMinutes({ start, end }: LessonSlot): number {
  return timeToMinutes(end) - timeToMinutes(start);
}
