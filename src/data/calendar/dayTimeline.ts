import { dayStartMs, timeToMinutes } from '../base/dates.ts';
import type { Lesson, LessonChange, LessonChangeKind, Subject } from '../model/records.ts';
import { lessonRunsInWeek, type WeekResolver } from './weekRotation.ts';

/** A lesson with its change on one day, if it has one. */
export interface OverlaidLesson extends Lesson {
  change?: LessonChange;
  /** The values that the change replaced. */
  before?: Partial<Pick<Lesson, ReplacedField>>;
}

type ReplacedField = 'start' | 'end' | 'room' | 'subjectId';

/** For timetables without rotation weeks, in which every lesson runs every week. */
export const noWeekResolver: WeekResolver = () => null;

interface SegmentTimes {
  /** Minutes after midnight. */
  start: number;
  end: number;
  durationMin: number;
}

type TimelineSegment =
  | (SegmentTimes & { kind: 'break' })
  | (SegmentTimes & { kind: 'lesson'; lesson: OverlaidLesson; subject?: Subject });

const REPLACED_FIELDS: Record<LessonChangeKind, ReplacedField[]> = {
  entfall: [],
  vertretung: ['room', 'subjectId'],
  raum: ['room'],
  verlegung: ['start', 'end'],
};

const CHANGE_LABELS: Record<LessonChangeKind, { label: string; short: string }> = {
  entfall: { label: 'ENTFÄLLT', short: 'ENTF.' },
  vertretung: { label: 'VERTRETUNG', short: 'VTR.' },
  raum: { label: 'RAUM NEU', short: 'RAUM' },
  verlegung: { label: 'VERLEGT', short: 'VERL.' },
};

/** The lessons of the date's weekday and rotation week. */
export function lessonsOnDay(
  lessons: OverlaidLesson[],
  date: Date,
  weekOf: WeekResolver = noWeekResolver,
): OverlaidLesson[] {
  const weekday = date.getDay();
  const weekId = weekOf(date);
  return lessons.filter((lesson) => lesson.weekday === weekday && lessonRunsInWeek(lesson, weekId));
}

/**
 * The lessons with the changes of the date. Lessons without a change stay the same objects, and so
 * does the list if nothing changes, so that screens need not render again.
 */
export function applyLessonChanges(
  lessons: Lesson[],
  changes: LessonChange[],
  date: Date | number,
): OverlaidLesson[] {
  const day = dayStartMs(date);
  const changeByLesson = new Map<string, LessonChange>();
  for (const change of changes) {
    if (change.date !== day) continue;
    const other = changeByLesson.get(change.lessonId);
    if (!other || lessonChangeWins(change, other)) changeByLesson.set(change.lessonId, change);
  }
  if (!lessons.some((lesson) => changeByLesson.has(lesson.id))) return lessons;

  return lessons.map((lesson) => {
    const change = changeByLesson.get(lesson.id);
    return change ? overlay(lesson, change) : lesson;
  });
}

function overlay(lesson: Lesson, change: LessonChange): OverlaidLesson {
  const overlaid: OverlaidLesson = { ...lesson, change };
  for (const field of REPLACED_FIELDS[change.kind] ?? []) {
    const value = change[field];
    if (!value || value === lesson[field]) continue;
    overlaid.before = { ...overlaid.before, [field]: lesson[field] };
    overlaid[field] = value;
  }
  return overlaid;
}

/** A change entered by hand wins; if both or neither were entered by hand, the newer one does. */
export function lessonChangeWins(a: LessonChange, b: LessonChange): boolean {
  const isManual = a.source === 'manual';
  if (isManual !== (b.source === 'manual')) return isManual;
  return changedAt(a) > changedAt(b);
}

/** The change that is shown when a lesson has several changes on one day. */
export function countingChange(changes: LessonChange[]): LessonChange | undefined {
  return changes.reduce<LessonChange | undefined>(
    (winner, change) => (!winner || lessonChangeWins(change, winner) ? change : winner),
    undefined,
  );
}

function changedAt(change: LessonChange): number {
  return change.updatedAt ?? change.createdAt ?? 0;
}

export function isCancelledLesson(lesson: OverlaidLesson): boolean {
  return lesson.change?.kind === 'entfall';
}

export function lessonChangeLabel(lesson: OverlaidLesson): { label: string; short: string } | null {
  return lesson.change ? (CHANGE_LABELS[lesson.change.kind] ?? null) : null;
}

/** Substitution plans shorten "Sch" to "$". */
export function expandTeacherName(name: string): string {
  return name.replaceAll('$', 'Sch');
}

/** What the change means for the pupil, in one line. */
export function lessonChangeCaption(lesson: OverlaidLesson): string | null {
  const { change, before } = lesson;
  if (!change) return null;
  const note = change.note?.trim() || null;
  const room = (before?.room ? `${before.room} → ${lesson.room}` : lesson.room) || null;

  switch (change.kind) {
    case 'entfall':
      return note;
    case 'vertretung': {
      const teacher = change.teacher && `bei ${expandTeacherName(change.teacher)}`;
      return [teacher, room].filter(Boolean).join(' · ') || note;
    }
    case 'raum':
      return room;
    case 'verlegung':
      if (before?.start) return `${before.start} → ${lesson.start}`;
      return lesson.start ? `jetzt ${lesson.start} Uhr` : null;
    default:
      return null;
  }
}

/** The lessons of the day in order, with the breaks between them. */
export function buildDayTimeline(
  lessons: OverlaidLesson[],
  subjects: Subject[],
  date: Date,
): TimelineSegment[] {
  const timed = lessonsOnDay(lessons, date)
    .map((lesson) => ({
      lesson,
      start: timeToMinutes(lesson.start),
      end: timeToMinutes(lesson.end),
    }))
    .sort((a, b) => a.start - b.start);

  return timed.flatMap(({ lesson, start, end }, index): TimelineSegment[] => {
    const subject = subjects.find(({ id }) => id === lesson.subjectId);
    const taught: TimelineSegment = {
      kind: 'lesson',
      start,
      end,
      durationMin: end - start,
      lesson,
      subject,
    };
    const next = timed[index + 1];
    if (!next || next.start <= end) return [taught];
    return [taught, { kind: 'break', start: end, end: next.start, durationMin: next.start - end }];
  });
}
