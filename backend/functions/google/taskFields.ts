import * as v from 'valibot';
import { staysShared } from '../../../src/data/homework/sharingGroups.ts';
import { Moment } from '../readRows.ts';
import { schoolDayOf, schoolMidnight } from '../schoolTime.ts';
import type { GoogleTask } from './googleApi.ts';

const TITLE_MAX = 1024;
const NOTES_MAX = 8192;

export const AppTask = v.looseObject({
  id: v.string(),
  title: v.string(),
  description: v.nullish(v.string()),
  kind: v.nullish(v.string()),
  dueDate: v.nullish(Moment),
  done: v.nullish(v.boolean()),
  shared: v.nullish(v.boolean()),
  updatedAt: v.optional(v.number()),
});

export type AppTask = v.InferOutput<typeof AppTask>;

/** The fields that a task has both in the app and at Google. */
export interface TwinFields {
  title: string;
  notes: string;
  /** YYYY-MM-DD */
  dueDay: string | null;
  done: boolean;
}

export function fieldsOfAppTask(task: AppTask): TwinFields {
  return {
    title: cut(task.title, TITLE_MAX),
    notes: cut(task.description ?? '', NOTES_MAX),
    dueDay: task.dueDate ? schoolDayOf(task.dueDate) : null,
    done: task.done ?? false,
  };
}

export function fieldsOfGoogleTask({ title, notes, due, status }: GoogleTask): TwinFields {
  return {
    title: title.trim(),
    notes: notes.trim(),
    dueDay: due?.slice(0, 10) ?? null,
    done: status === 'completed',
  };
}

/** The fields whose value differs from that in `before`. */
export function differences(fields: TwinFields, before: TwinFields): Partial<TwinFields> {
  const entries = Object.entries(fields) as [keyof TwinFields, unknown][];
  return Object.fromEntries(entries.filter(([key, value]) => value !== before[key]));
}

export function differs(fields: TwinFields, before: TwinFields): boolean {
  return Object.keys(differences(fields, before)).length > 0;
}

export function toGoogle({ title, notes, dueDay, done }: Partial<TwinFields>): object {
  return {
    title,
    notes,
    due: dueDay && `${dueDay}T00:00:00.000Z`,
    ...(done === true && { status: 'completed' }),
    ...(done === false && { status: 'needsAction', completed: null }),
  };
}

/**
 * The task with the changes from `source`. `updatedAt` grows: the backend drops older copies. Nobody
 * sees at Google who reads the task, so a new text is shared by the rule for what nobody has decided.
 */
export function withGoogleChanges(
  task: AppTask,
  { title, notes, dueDay, done }: Partial<TwinFields>,
  source: GoogleTask,
): AppTask {
  const doneAt = source.completed ? Date.parse(source.completed) : source.updated;
  const changedTask = {
    ...task,
    ...(title !== undefined && { title }),
    ...(notes !== undefined && { description: notes || undefined }),
    ...(dueDay !== undefined && { dueDate: dueDay ? schoolMidnight(dueDay) : undefined }),
    ...(done !== undefined && { done, doneAt: done ? doneAt : undefined }),
    updatedAt: Math.max(source.updated, (task.updatedAt ?? 0) + 1),
  };
  if (!task.shared) return changedTask;
  return { ...changedTask, shared: staysShared(textOf(task), textOf(changedTask)) };
}

function textOf({ title, description }: AppTask) {
  return { title, description: description ?? '' };
}

function cut(text: string, length: number): string {
  return text.slice(0, length).toWellFormed().trim();
}
