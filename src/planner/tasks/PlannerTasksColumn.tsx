import { CircleCheck } from 'lucide-react';
import { memo, useMemo } from 'react';
import type { Task } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { EmptyState } from '#/shell/kit/EmptyState.tsx';
import { ClassmatesTasksPanel } from './ClassmatesTasksPanel.tsx';
import { DoneTasksList } from './DoneTasksList.tsx';
import { NewTaskButton } from './NewTaskButton.tsx';
import { SectionCountHeader } from './SectionCountHeader.tsx';
import type { TaskDragController } from './TaskDragHandle.tsx';
import { TaskRow } from './TaskRow.tsx';
import { openTasksByDueDate } from './taskLists.ts';
import { useHomeworkOffers } from './useHomeworkOffers.ts';
import { useSubjectsById } from './useSubjectsById.ts';

interface PlannerTasksColumnProps {
  today: number;
  drag?: TaskDragController;
  onOpen: (task: Task) => void;
  onNew: () => void;
  /** For the sheet on a phone: shows whole titles and notes, and the done tasks unfolded. */
  fullText?: boolean;
}

/** The received homework, the open tasks and the done tasks. */
export const PlannerTasksColumn = memo(function PlannerTasksColumn(props: PlannerTasksColumnProps) {
  const { today, drag, onOpen, onNew, fullText = false } = props;
  const tasks = useAppStore((state) => state.tasks);
  const toggleTask = useAppStore((state) => state.toggleTask);
  const subjById = useSubjectsById();
  const hasOffers = useHomeworkOffers(today).length > 0;
  const open = useMemo(() => openTasksByDueDate(tasks), [tasks]);
  const isDated = (task: Task) => typeof task.dueDate === 'number';
  const undated = open.filter((task) => !isDated(task));

  const rowOf = (task: Task) => (
    <TaskRow
      key={task.id}
      task={task}
      subject={subjById.get(task.subjectId)}
      now={today}
      drag={drag}
      leavesWhenDone
      compact={!fullText && !isDated(task)}
      fullText={fullText}
      onToggle={toggleTask}
      onOpen={onOpen}
    />
  );

  return (
    <div>
      <ClassmatesTasksPanel today={today} />
      {open.length > 0 ? (
        <SectionCountHeader title="Offen" count={open.length} />
      ) : (
        <EmptyState
          compact={fullText}
          asRow={!fullText}
          icon={<CircleCheck aria-hidden="true" />}
          title={hasOffers ? 'Sonst nichts offen' : 'Nichts offen – stark!'}
          description="Keine offenen Aufgaben."
          action={<NewTaskButton onClick={onNew} />}
        />
      )}
      {open.filter(isDated).map(rowOf)}
      {undated.length > 0 && <SectionCountHeader title="Ohne Datum" />}
      {undated.map(rowOf)}
      <DoneTasksList now={today} subjById={subjById} onOpen={onOpen} fullText={fullText} />
    </div>
  );
});
