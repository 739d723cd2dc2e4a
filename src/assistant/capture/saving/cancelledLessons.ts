import { now } from '#/data/base/clock.ts';
import {
  calendarDaysBetween,
  dayStartMs,
  dayStartPlus,
  minuteOfDay,
  timeToMinutes,
} from '#/data/base/dates.ts';
import { createDayResolver } from '#/data/calendar/dayResolution.ts';
import { missedLessonKey } from '#/data/calendar/missedLessons.ts';
import type { Lesson } from '#/data/model/records.ts';
import { newAbsenceForm, withPeriods } from '#/planner/absences/absenceForm.ts';
import { NEXT_LESSON } from '../../language/lessonWords.ts';
import type { QuickEntryDraft } from '../../quickEntry/draft.ts';
import { type LessonCalendar, lessonDay, timetableOf } from '../../quickEntry/entryDates.ts';

type CancelledDraft = Pick<QuickEntryDraft, 'date' | 'endDate' | 'subjectId' | 'periods'>;

export interface CancelledLesson {
  lesson: Lesson;
  /** Local midnight. */
  date: number;
}

/** The lessons that a draft cancels. Without a day, these are the next ones of its subject. */
export function cancelledLessons(
  { date, endDate, subjectId, periods }: CancelledDraft,
  calendar: LessonCalendar,
): CancelledLesson[] {
  const timetable = timetableOf(calendar);
  const resolveDay = createDayResolver(timetable);
  const isWanted = (lesson: Lesson) => !subjectId || lesson.subjectId === subjectId;

  function nextDay(): number {
    const moment = new Date(now());
    const today = dayStartMs(moment);
    const isAhead = ({ end }: Lesson) => timeToMinutes(end) > minuteOfDay(moment);
    const isToday = resolveDay(today).heldLessons.some((one) => isWanted(one) && isAhead(one));
    if (isToday || !subjectId) return today;
    return lessonDay(NEXT_LESSON, subjectId, calendar, moment) ?? today;
  }

  function ofDay(day: number): CancelledLesson[] {
    const picked = periods && withPeriods(newAbsenceForm(day), periods, timetable).pickedKeys;
    return resolveDay(day)
      .plannedLessons.filter(isWanted)
      .filter((lesson) => !picked || picked.includes(missedLessonKey({ ...lesson, date: day })))
      .map((lesson) => ({ lesson, date: day }));
  }

  const first = date ?? nextDay();
  const count = 1 + Math.max(0, calendarDaysBetween(endDate ?? first, first));
  return Array.from({ length: count }, (_, index) => dayStartPlus(first, index)).flatMap(ofDay);
}
