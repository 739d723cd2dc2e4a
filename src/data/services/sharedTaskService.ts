import { isDate } from '../base/dates.ts';
import type { TableRow } from '../clients/backend.ts';
import type { FriendTask, Task, TaskKind } from '../model/records.ts';
import { containsBlockedWord } from '../social/wordFilter.ts';
import { signedIn } from './signedInService.ts';
import { notifySocial } from './socialNotifyService.ts';

/** Another pupil's homework, made from a `SharedTaskRow`. */
export type SharedTask = Omit<FriendTask, 'ownerName' | 'fetchedAt'>;

export type SharedTaskRow = Omit<
  TableRow<'shared_tasks'>,
  'school_period_id' | 'blocked_for' | 'announced'
>;

const KINDS: TaskKind[] = ['hausaufgabe', 'termin', 'test', 'schulaufgabe', 'projekt', 'todo'];

/** Status codes of permanent refusals, for example for a group that the pupil has left. */
const REFUSALS = [400, 403, 409];

/** Writes the shared copy of a task. Returns false if the caller should try again later. */
export async function publishSharedTask(
  task: Task,
  schoolPeriodId: string,
  subjectName: string | undefined,
  blockedFor: string[] = [],
): Promise<boolean> {
  if (!subjectName) return true;
  if ([task.title, task.description].some(containsBlockedWord)) {
    console.warn('Geteilte Aufgabe enthält unzulässige Begriffe und wird nicht veröffentlicht.');
    return true;
  }
  const account = await signedIn();
  if (!account) return false;

  const { error, status } = await account.backend.from('shared_tasks').upsert({
    id: task.id,
    owner_user_id: account.userId,
    title: task.title,
    description: task.description || null,
    subject_name: subjectName,
    group_id: task.sharedGroupId ?? null,
    school_period_id: schoolPeriodId,
    kind: task.kind,
    due_date: task.dueDate ?? null,
    created_at: task.createdAt,
    blocked_for: blockedFor,
  });
  if (error) console.warn('publishTask error:', error.message);
  else notifySocial({ type: 'shared_task', taskId: task.id });
  return !error || REFUSALS.includes(status);
}

/** Deletes the shared copy of a task. Returns false if the caller should try again later. */
export async function unpublishSharedTask(taskId: string): Promise<boolean> {
  const account = await signedIn();
  if (!account) return false;

  const { error } = await account.backend
    .from('shared_tasks')
    .delete()
    .eq('id', taskId)
    .eq('owner_user_id', account.userId);
  if (error) console.warn('unpublishTask error:', error.message);
  return !error;
}

export function sharedTasksFromRows(rows: SharedTaskRow[]): SharedTask[] {
  return rows.filter(hasRealDates).map(sharedTaskFromRow);
}

/** Other pupils write these columns, and an invalid date would break the screens. */
function hasRealDates(row: SharedTaskRow): boolean {
  return isDate(row.due_date ?? 0) && isDate(row.created_at);
}

function sharedTaskFromRow(row: SharedTaskRow): SharedTask {
  return {
    id: row.id,
    ownerUserId: row.owner_user_id,
    title: row.title,
    description: row.description ?? undefined,
    subjectName: row.subject_name ?? undefined,
    // Other pupils write this column, and the backend accepts any text.
    kind: KINDS.find((kind) => kind === row.kind) ?? 'hausaufgabe',
    dueDate: row.due_date ?? undefined,
    createdAt: row.created_at,
    sharedGroupId: row.group_id ?? undefined,
  };
}
