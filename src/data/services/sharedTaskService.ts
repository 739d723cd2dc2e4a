import { now } from '../base/clock.ts';
import { addDays, isDate } from '../base/dates.ts';
import { type BackendClient, openBackend, type TableRow } from '../clients/backend.ts';
import type { FriendTask, Task, TaskKind } from '../model/records.ts';
import { containsBlockedWord } from '../social/wordFilter.ts';
import { ROWS_PER_PAGE } from '../sync/tombstones.ts';
import { signedIn } from './signedInService.ts';
import { notifySocial } from './socialNotifyService.ts';

/** Somebody's homework as the backend hands it out. */
export type SharedTask = Omit<FriendTask, 'ownerName' | 'fetchedAt'>;

type SharedTaskRow = Omit<
  TableRow<'shared_tasks'>,
  'school_period_id' | 'blocked_for' | 'announced'
>;

/** Homework that was due longer ago is not read. */
export const SHARED_TASK_WINDOW_DAYS = 60;

const KINDS: TaskKind[] = ['hausaufgabe', 'termin', 'test', 'schulaufgabe', 'projekt', 'todo'];

const COLUMNS =
  'id, owner_user_id, group_id, title, description, subject_name, kind, due_date, created_at';

/** The backend has understood the request and will not take it, such as for a group that was left. */
const REFUSALS = [400, 403, 409];

/** Writes the shared copy of a task. Returns false when that should be tried again. */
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

/** Returns false when that should be tried again. */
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

/** By due date, the pupil's own included. */
export async function fetchSharedTasksForGroups(groupIds: string[]): Promise<SharedTask[]> {
  const backend = await openBackend();
  if (!backend || groupIds.length === 0) return [];
  return readTasks(() => recentTasks(backend).in('group_id', groupIds));
}

/** By due date, the pupil's own included. The backend knows who the friends are. */
export async function fetchSharedTasksForFriends(): Promise<SharedTask[]> {
  const backend = await openBackend();
  if (!backend) return [];
  return readTasks(() => recentTasks(backend).is('group_id', null));
}

/** All of them: a classmate who shares hundreds hides nobody else's. */
async function readTasks(query: () => ReturnType<typeof recentTasks>): Promise<SharedTask[]> {
  const rows: SharedTaskRow[] = [];
  while (true) {
    const range = query().range(rows.length, rows.length + ROWS_PER_PAGE - 1);
    const { data } = await range.throwOnError();
    rows.push(...data);
    if (data.length < ROWS_PER_PAGE) return rows.filter(hasRealDates).map(sharedTaskFromRow);
  }
}

function recentTasks(backend: BackendClient) {
  const earliest = addDays(new Date(now()), -SHARED_TASK_WINDOW_DAYS).getTime();
  return backend
    .from('shared_tasks')
    .select(COLUMNS)
    .or(`due_date.is.null,due_date.gte.${earliest}`)
    .order('due_date', { nullsFirst: false })
    .order('id');
}

/** Other pupils write these columns, and no screen can show a day that no calendar knows. */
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
    // Other pupils write this column, and the backend takes any text.
    kind: KINDS.find((kind) => kind === row.kind) ?? 'hausaufgabe',
    dueDate: row.due_date ?? undefined,
    createdAt: row.created_at,
    sharedGroupId: row.group_id ?? undefined,
  };
}
