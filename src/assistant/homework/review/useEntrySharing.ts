import type { Task } from '#/data/model/records.ts';
import type { HomeworkSharing } from '#/planner/editors/homeworkSharing.ts';
import { useTaskSharing } from '#/planner/editors/useHomeworkSharing.ts';
import { helpFor } from '../../language/distress.ts';

/**
 * As `useTaskSharing`, but null for a private call for help: a pupil in distress must not show it to
 * the class by a wrong tap.
 */
export function useEntrySharing(): (task: Partial<Task>) => HomeworkSharing | null {
  const sharingOf = useTaskSharing();
  return (task) => {
    const sharing = sharingOf(task);
    return sharing?.isShared || !helpFor(task.title ?? '') ? sharing : null;
  };
}
