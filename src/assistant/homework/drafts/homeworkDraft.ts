import { dayKeyToMs, isoLocal } from '#/data/base/dates.ts';
import { isSharedByDefault } from '#/data/homework/sharingGroups.ts';
import type { Subject, Task } from '#/data/model/records.ts';
import { mayBeDistress } from '../../language/distress.ts';
import { parseDateKey } from '../../questions/answerDays.ts';
import { type LessonCalendar, lessonDay } from '../../quickEntry/entryDates.ts';

export const DUE_KINDS = ['nextLesson', 'followingLesson'] as const;

export type DueKind = (typeof DUE_KINDS)[number];

export const DUE_KIND_LABELS: Record<DueKind, string> = {
  nextLesson: 'Nächste Stunde',
  followingLesson: 'Übernächste Stunde',
};

const LESSONS_AHEAD: Record<DueKind, 1 | 2> = { nextLesson: 1, followingLesson: 2 };

/** One recognised piece of homework, before the pupil has checked it. */
export interface HomeworkDraft {
  title: string;
  subjectName?: string;
  /** YYYY-MM-DD, unchecked when it comes from the AI: read it through `validDayKey`. */
  dueDate?: string;
  /** Set only by the recognition on the device. */
  dueKind?: DueKind;
}

/** A draft in the form in which the pupil checks and corrects it. */
export interface HomeworkRow {
  id: string;
  title: string;
  /** Empty without a subject. */
  subjectId: string;
  /** True while nobody has named the subject. */
  isPreselected?: boolean;
  /** Absent while the pupil has not decided: then `isSharedByDefault` does. */
  shared?: boolean;
  /** YYYY-MM-DD, or empty. */
  dueDate: string;
}

export interface DueCalendar extends LessonCalendar {
  now: Date;
}

/** The text, if it is YYYY-MM-DD and that day exists. */
export function validDayKey(text = ''): string | undefined {
  return parseDateKey(text) === null ? undefined : text;
}

/**
 * The day of the subject's next lesson or of the one after it, counted from tomorrow. Empty without
 * a subject, or when the timetable has no such lesson.
 */
export function lessonDueDate(subjectId: string, dueKind: DueKind, calendar: DueCalendar): string {
  if (!subjectId) return '';
  const lesson = { direction: 'next', nth: LESSONS_AHEAD[dueKind] } as const;
  const day = lessonDay(lesson, subjectId, calendar, calendar.now);
  return day === null ? '' : isoLocal(day);
}

export function hasTitle(row: { title: string }): boolean {
  return row.title.trim() !== '';
}

/** The row as `addTask` accepts it. A subject that was deleted meanwhile is left out. */
export function homeworkTask(
  row: HomeworkRow,
  subjects: Subject[],
): Omit<Task, 'id' | 'createdAt'> {
  const subject = subjects.find(({ id }) => id === row.subjectId);
  const entered = { title: row.title.trim(), kind: 'hausaufgabe' as const };
  return {
    ...entered,
    ...(subject && { subjectId: subject.id }),
    ...(row.dueDate && { dueDate: dayKeyToMs(row.dueDate) }),
    priority: 2,
    done: false,
    // The pupil can have shared the row before typing what may be a call for help.
    shared:
      !mayBeDistress(entered.title) &&
      (row.shared ?? isSharedByDefault(entered, row.isPreselected ? undefined : subject)),
  };
}
