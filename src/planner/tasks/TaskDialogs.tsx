import { useState } from 'react';
import type { Task } from '#/data/model/records.ts';
import { TaskEditorDialog } from '../editors/TaskEditorDialog.tsx';
import { TaskDetailSheet } from './TaskDetailSheet.tsx';

/** The detail sheet of a task, and the editor that it leads to. */
export function TaskDialogs({ task, onClose }: { task: Task | null; onClose: () => void }) {
  const [edited, setEdited] = useState<Task>();

  function edit(current: Task) {
    onClose();
    setEdited(current);
  }

  return (
    <>
      <TaskDetailSheet open={task !== null} task={task} onClose={onClose} onEdit={edit} />
      <TaskEditorDialog
        open={edited !== undefined}
        initial={edited}
        onClose={() => setEdited(undefined)}
      />
    </>
  );
}
