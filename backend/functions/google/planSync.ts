import type { GoogleTask } from './googleApi.ts';
import {
  type AppTask,
  differences,
  differs,
  fieldsOfAppTask,
  fieldsOfGoogleTask,
  type TwinFields,
} from './taskFields.ts';

/** A task, its copy at Google, and the fields that both had after the last run. */
export interface TaskLink {
  task_id: string;
  google_id: string;
  agreed: TwinFields;
}

export interface SyncInput {
  tasks: AppTask[];
  googleTasks: GoogleTask[];
  links: TaskLink[];
  /** When the app deleted a task, by its id. */
  deletedAt: Map<string, number>;
}

export type SyncStep =
  | { kind: 'export'; task: AppTask }
  | { kind: 'import'; twin: GoogleTask }
  | { kind: 'merge'; task: AppTask; twin: GoogleTask; merged: TwinFields }
  | { kind: 'delete-in-app'; task: AppTask; twin: GoogleTask }
  | { kind: 'delete-at-google'; twin: GoogleTask };

/** Deletes a task only if the other side has recorded its deletion, not if it is merely missing. */
export function planSync({ tasks, googleTasks, links, deletedAt }: SyncInput): SyncStep[] {
  const tasksById = new Map(tasks.map((task) => [task.id, task]));
  const twinsById = new Map(googleTasks.map((twin) => [twin.id, twin]));
  const linkedSteps = links.flatMap((link) => {
    const [task, twin] = [tasksById.get(link.task_id), twinsById.get(link.google_id)];
    tasksById.delete(link.task_id);
    twinsById.delete(link.google_id);
    if (task) return stepsForTask(task, twin, link.agreed);
    return twin ? stepsForLoneTwin(twin, link.agreed, deletedAt.get(link.task_id)) : [];
  });
  const newTwins = [...twinsById.values()].filter(({ deleted, title }) => !deleted && title.trim());
  return [...linkedSteps, ...stepsForUnlinked([...tasksById.values()], newTwins)];
}

function stepsForTask(task: AppTask, twin: GoogleTask | undefined, agreed: TwinFields): SyncStep[] {
  if (!twin) return [{ kind: 'export', task }];
  const isChanged = differs(fieldsOfAppTask(task), agreed);
  if (twin.deleted) {
    const isKept = isChanged && isNewer(task, twin);
    return [isKept ? { kind: 'export', task } : { kind: 'delete-in-app', task, twin }];
  }
  if (!isChanged && !differs(fieldsOfGoogleTask(twin), agreed)) return [];
  return [{ kind: 'merge', task, twin, merged: merge(task, twin, agreed) }];
}

function stepsForLoneTwin(twin: GoogleTask, agreed: TwinFields, deletedAt?: number): SyncStep[] {
  if (twin.deleted || deletedAt === undefined) return [];
  const fields = fieldsOfGoogleTask(twin);
  const isKept = fields.title !== '' && differs(fields, agreed) && twin.updated > deletedAt;
  return [{ kind: isKept ? 'import' : 'delete-at-google', twin }];
}

/** Links tasks of equal title and day, so a new connection or interrupted run adds no copies. */
function stepsForUnlinked(tasks: AppTask[], twins: GoogleTask[]): SyncStep[] {
  const keyOf = ({ title, dueDay }: TwinFields) => `${dueDay} ${title}`;
  const waiting = Map.groupBy(twins, (twin) => keyOf(fieldsOfGoogleTask(twin)));
  const openFirst = tasks.toSorted((a, b) => Number(a.done ?? false) - Number(b.done ?? false));
  const steps = openFirst.map((task): SyncStep => {
    const fields = fieldsOfAppTask(task);
    const twin = waiting.get(keyOf(fields))?.shift();
    if (!twin) return { kind: 'export', task };
    const merged = merge(task, twin, { ...fields, notes: '', done: false });
    return { kind: 'merge', task, twin, merged };
  });
  const imports = [...waiting.values()].flat().map((twin): SyncStep => ({ kind: 'import', twin }));
  return [...imports, ...steps];
}

/** Each side keeps its changes; where both changed one field, the side that changed the task last wins. */
function merge(task: AppTask, twin: GoogleTask, agreed: TwinFields): TwinFields {
  const inApp = fieldsOfAppTask(task);
  const ours = differences(inApp, agreed);
  const theirs = differences(fieldsOfGoogleTask(twin), agreed);
  const merged = {
    ...agreed,
    ...(isNewer(task, twin) ? { ...theirs, ...ours } : { ...ours, ...theirs }),
  };
  // In the app, every task has a title, and an appointment cannot be ticked.
  return {
    ...merged,
    title: merged.title || inApp.title,
    done: task.kind === 'termin' ? inApp.done : merged.done,
  };
}

function isNewer(task: AppTask, twin: GoogleTask): boolean {
  return (task.updatedAt ?? 0) > twin.updated;
}
