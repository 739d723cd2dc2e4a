import { expect, test } from 'vitest';
import type { Task } from '#/data/model/records.ts';
import { buildTask } from '#/testing/buildRecords.ts';
import { taskDoneLabel, taskDueLabel } from './taskLabels.ts';
import { type TaskStatus, taskStatus } from './taskStatus.ts';

// Today is the Saturday before the clocks go back.
const october = (day: number, hour = 0) => new Date(2026, 9, day, hour).getTime();
const NOW = october(24, 23);

test.each([
  [23, 'überfällig', 'today'],
  [24, 'heute', 'today'],
  [25, 'morgen', 'tomorrow'],
  [30, 'Fr', 'soon'],
  [31, 'in 7 Tagen', 'far'],
])('taskDueLabel of a task due on October %i', (day, text, tone) => {
  expect(taskDueLabel(october(day), NOW)).toEqual({ text, tone });
});

test.each([
  [undefined, 'erledigt'],
  [october(24, 1), 'erledigt heute'],
  [october(23, 23), 'erledigt gestern'],
  [october(22), 'erledigt am 22. Okt.'],
])('taskDoneLabel at %s', (doneAt, text) => {
  expect(taskDoneLabel(doneAt, NOW)).toBe(text);
});

test.each<[Partial<Task>, TaskStatus | null]>([
  // `taskStatus` is for the detail sheet, where a task due yesterday is not overdue yet.
  [{ dueDate: october(23) }, null],
  [{ dueDate: october(22) }, 'overdue'],
  [{ dueDate: october(22), done: true }, 'done'],
  [{ dueDate: october(24, 15) }, 'due-today'],
  [{ dueDate: october(23), kind: 'termin', done: true }, 'past'],
  [{ dueDate: october(24), kind: 'termin' }, 'takes-place-today'],
])('taskStatus of %o', (fields, status) => {
  expect(taskStatus(buildTask(fields), NOW)).toBe(status);
});
