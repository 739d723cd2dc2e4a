import { ListTodo, PartyPopper } from 'lucide-react';
import { useMemo } from 'react';
import type { Task } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { EmptyState } from '#/shell/kit/EmptyState.tsx';
import { DoneTasksList } from '../tasks/DoneTasksList.tsx';
import { SectionCountHeader } from '../tasks/SectionCountHeader.tsx';
import { TaskRow } from '../tasks/TaskRow.tsx';
import { useSubjectsById } from '../tasks/useSubjectsById.ts';
import { HomeColumn } from './HomeColumn.tsx';
import { tasksDueSoon } from './tasksDueSoon.ts';

export interface OpenTasksColumnProps {
  /** Local midnight. */
  today: number;
  onOpenTask: (task: Task) => void;
}

export function OpenTasksColumn({ today, onOpenTask }: OpenTasksColumnProps) {
  const allTasks = useAppStore((state) => state.tasks);
  const toggleTask = useAppStore((state) => state.toggleTask);
  const subjectsById = useSubjectsById();
  const tasks = useMemo(() => tasksDueSoon(allTasks, today), [allTasks, today]);
  const dated = tasks.filter(({ dueDate }) => dueDate !== undefined);
  const undated = tasks.slice(dated.length);

  const row = (task: Task) => (
    <TaskRow
      key={task.id}
      task={task}
      subject={subjectsById.get(task.subjectId)}
      now={today}
      compact={task.dueDate === undefined}
      onToggle={toggleTask}
      onOpen={onOpenTask}
    />
  );

  return (
    <HomeColumn icon={<ListTodo />} title="Aufgaben" flyTarget="aufgaben">
      <div className="arrives [animation-delay:0.18s]">
        <SectionCountHeader title="Offen" count={tasks.length} />
        {tasks.length === 0 && (
          <EmptyState
            compact
            className="as-card"
            icon={<PartyPopper />}
            title="Nichts offen – stark!"
            description="Keine offenen Aufgaben für heute."
          />
        )}
        {dated.map(row)}
        {undated.length > 0 && <SectionCountHeader title="Ohne Datum" />}
        {undated.map(row)}
        <DoneTasksList now={today} subjById={subjectsById} onOpen={onOpenTask} />
      </div>
    </HomeColumn>
  );
}
