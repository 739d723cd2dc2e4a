import { calendarDaysBetween, formatDate, WEEKDAY_SHORT } from '#/data/base/dates.ts';
import type { DueDayOf } from '#/data/calendar/dueDays.ts';
import type { Subject, Task } from '#/data/model/records.ts';
import type { WidgetData, WidgetTask } from './widgetData.ts';
import { WIDGET_SUBJECT_COLOR } from './widgetFormats.ts';

const MAX_TASKS = 8;

export function buildWidgetTasks(
  tasks: Task[],
  subjects: Subject[],
  now: Date,
  dueDayOf: DueDayOf,
): WidgetData['tasks'] {
  const dueTime = (task: Task) => dueDayOf(task) ?? Number.MAX_SAFE_INTEGER;
  const open = tasks
    .filter(({ done, kind }) => !done && kind !== 'termin')
    .sort((a, b) => dueTime(a) - dueTime(b));
  return {
    pendingCount: open.length,
    tasks: open.slice(0, MAX_TASKS).map((task) => {
      const subject = subjects.find(({ id }) => id === task.subjectId);
      return toWidgetTask(task, subject, widgetDueLabel(dueDayOf(task), now));
    }),
  };
}

function widgetDueLabel(dueDate: number | undefined, now: Date): string {
  if (dueDate === undefined) return 'Offen';
  const days = calendarDaysBetween(dueDate, now);
  if (days < 0) return 'Überfällig';
  if (days === 0) return 'Heute';
  if (days === 1) return 'Morgen';
  if (days < 7) return WEEKDAY_SHORT[new Date(dueDate).getDay()];
  return formatDate(dueDate, { day: 'numeric', month: 'short' });
}

function toWidgetTask(task: Task, subject: Subject | undefined, dueString: string): WidgetTask {
  return {
    id: task.id,
    subject: subject?.name || subject?.short || 'Aufgabe',
    subjectColorHex: subject?.color || WIDGET_SUBJECT_COLOR,
    title: task.title,
    dueString,
    isTomorrow: dueString === 'Morgen',
    isDone: false,
  };
}
