import type { AbiturExamDate } from '#/abitur/dates/examDates.ts';
import { addDays, dayStartMs } from '#/data/base/dates.ts';
import type { DueDayOf } from '#/data/calendar/dueDays.ts';
import type { Absence, Grade, Lesson, Task } from '#/data/model/records.ts';
import { isMissedOn } from '../absences/absences.ts';

/** Keeps an absence with a mistyped year from filling the memory with days. */
const LONGEST_ABSENCE_DAYS = 800;

export const NO_ITEMS: PlannerDeadline[] = [];

/** What is due on a day; exactly one of `task`, `exam` and `abiExam` is set. */
export interface PlannerDeadline {
  task?: Task;
  /** A grade, or an announced test without one. */
  exam?: Grade;
  abiExam?: AbiturExamDate;
  subjectId?: string;
}

/** Keyed by local midnight; a day without items has no entry. */
export type DayItems = Map<number, PlannerDeadline[]>;

interface DatedRecords {
  tasks: Task[];
  grades?: Grade[];
  abiturExams?: AbiturExamDate[];
}

/** The maps are keyed by lesson id. */
interface LessonMatches {
  /** The one test or appointment that a lesson shows. */
  matchedForLesson: Map<string, PlannerDeadline>;
  tasksForLesson: Map<string, Task[]>;
  openTasksForLesson: Map<string, number>;
  leftover: PlannerDeadline[];
}

export function isExamItem(item: PlannerDeadline): boolean {
  return Boolean(item.exam || item.abiExam);
}

export function isAppointmentItem(item: PlannerDeadline): boolean {
  return item.task?.kind === 'termin';
}

export function itemKey({ task, exam, subjectId }: PlannerDeadline): string {
  return task?.id ?? exam?.id ?? `abitur-${subjectId}`;
}

/** Exams first, then open tasks before done ones, then by priority. */
function sortDayItems(items: PlannerDeadline[]): PlannerDeadline[] {
  return items.toSorted(
    (a, b) =>
      Number(isExamItem(b)) - Number(isExamItem(a)) ||
      Number(a.task?.done ?? false) - Number(b.task?.done ?? false) ||
      (b.task?.priority ?? 2) - (a.task?.priority ?? 2),
  );
}

export function buildDayItems(
  { tasks, grades = [], abiturExams = [] }: DatedRecords,
  dueDayOf: DueDayOf = ({ dueDate }) => dueDate,
): DayItems {
  const days: DayItems = new Map();
  for (const task of tasks) {
    const dueDay = dueDayOf(task);
    if (typeof dueDay !== 'number') continue;
    append(days, dayStartMs(dueDay), { task, subjectId: task.subjectId });
  }
  for (const exam of grades) {
    if (exam.date) append(days, dayStartMs(exam.date), { exam, subjectId: exam.subjectId });
  }
  for (const abiExam of abiturExams) {
    append(days, dayStartMs(abiExam.date), { abiExam, subjectId: abiExam.subjectId });
  }
  return new Map([...days].map(([day, items]) => [day, sortDayItems(items)]));
}

/** Returns `next` with the lists of `previous` for unchanged days, which then need no render. */
export function keepUnchangedDays(previous: DayItems, next: DayItems): DayItems {
  const recordOf = (item: PlannerDeadline) => item.task ?? item.exam ?? item.abiExam;
  return new Map(
    [...next].map(([day, items]) => {
      const before = previous.get(day);
      const isSame =
        before?.length === items.length &&
        before.every((item, index) => recordOf(item) === recordOf(items[index]));
      return [day, isSame ? before : items];
    }),
  );
}

/** The absences that cover each day, or lessons of it, in the order given. */
export function buildDayAbsences(absences: Absence[]): Map<number, Absence[]> {
  const days = new Map<number, Absence[]>();
  for (const absence of absences) {
    const first = new Date(dayStartMs(absence.startDate));
    for (let offset = 0; offset < LONGEST_ABSENCE_DAYS; offset++) {
      const day = addDays(first, offset).getTime();
      if (day > absence.endDate) break;
      if (isMissedOn(absence, day)) append(days, day, absence);
    }
  }
  return days;
}

/** Expects `lessons` sorted by start, and `items` sorted by `sortDayItems`. */
export function matchItemsToLessons(lessons: Lesson[], items: PlannerDeadline[]): LessonMatches {
  const matchedForLesson = new Map<string, PlannerDeadline>();
  const tasksForLesson = new Map<string, Task[]>();
  const openTasksForLesson = new Map<string, number>();
  const leftover: PlannerDeadline[] = [];

  // `items` begins with the exams, so an exam gets its lesson before any appointment does.
  for (const item of items) {
    const takesLesson = isExamItem(item) || isAppointmentItem(item);
    const lesson = lessons.find(
      ({ id, subjectId }) =>
        subjectId === item.subjectId && !(takesLesson && matchedForLesson.has(id)),
    );
    if (!lesson) leftover.push(item);
    else if (takesLesson) matchedForLesson.set(lesson.id, item);
    else if (item.task) append(tasksForLesson, lesson.id, item.task);
  }
  for (const [id, tasks] of tasksForLesson) {
    openTasksForLesson.set(id, tasks.filter(({ done }) => !done).length);
  }
  return { matchedForLesson, tasksForLesson, openTasksForLesson, leftover };
}

function append<Key, Value>(lists: Map<Key, Value[]>, key: Key, value: Value): void {
  const list = lists.get(key);
  if (list) list.push(value);
  else lists.set(key, [value]);
}
