import { calendarDaysBetween, dayStartMs } from '#/data/base/dates.ts';
import {
  gradeRow,
  holidayRow,
  isHolidayOver,
  isOverdue,
  subjectDetail,
  taskRow,
} from './resultRows.ts';
import { dueText, holidayTexts } from './resultTexts.ts';
import type { SearchData, SearchResult } from './searchResult.ts';

const SUGGESTION_COUNT = 6;

/** Shown while nothing is typed: what is urgent, the next test and the next holidays. */
export function searchSuggestions(data: SearchData, now: Date): SearchResult[] {
  return [...urgentTasks(data, now), ...nextTest(data, now), ...nextHoliday(data, now)].slice(
    0,
    SUGGESTION_COUNT,
  );
}

function urgentTasks(data: SearchData, now: Date): SearchResult[] {
  const overdue = data.tasks
    .filter((task) => isOverdue(task, now))
    .sort((a, b) => (a.dueDate ?? 0) - (b.dueDate ?? 0));
  const dueSoon = data.tasks.filter(
    ({ kind, done, dueDate }) =>
      kind !== 'termin' &&
      !done &&
      dueDate !== undefined &&
      [0, 1].includes(calendarDaysBetween(dueDate, now)),
  );
  return [...overdue, ...dueSoon].map((task) => ({
    ...taskRow(task, data, now),
    detail: subjectDetail(task, data, dueText(task.dueDate, now)),
  }));
}

function nextTest(data: SearchData, now: Date): SearchResult[] {
  const [test] = data.grades
    .filter(({ isPending, date }) => isPending && date >= dayStartMs(now))
    .sort((a, b) => a.date - b.date);
  if (!test) return [];
  return [{ ...gradeRow(test, data), detail: subjectDetail(test, data, dueText(test.date, now)) }];
}

function nextHoliday({ holidays }: SearchData, now: Date): SearchResult[] {
  const [next] = holidays
    .filter((holiday) => !isHolidayOver(holiday, now))
    .sort((a, b) => a.startDate.localeCompare(b.startDate));
  return next ? [{ ...holidayRow(next, now), detail: holidayTexts(next, now).when }] : [];
}
