import './tasks.css';
import { ChevronDown } from 'lucide-react';
import { useMemo, useState } from 'react';
import type { Task } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { ShowMoreButton } from './ShowMoreButton.tsx';
import { TaskRow } from './TaskRow.tsx';
import { doneTasksNewestFirst } from './taskLists.ts';
import type { SubjectsById } from './useSubjectsById.ts';

const DONE_LIST_PAGE_SIZE = 10;

interface DoneTasksListProps {
  now: number;
  subjById: SubjectsById;
  onOpen: (task: Task) => void;
  /** Shows whole titles and notes, and starts unfolded. */
  fullText?: boolean;
}

export function DoneTasksList({ now, subjById, onOpen, fullText = false }: DoneTasksListProps) {
  const tasks = useAppStore((state) => state.tasks);
  const toggleTask = useAppStore((state) => state.toggleTask);
  const done = useMemo(() => doneTasksNewestFirst(tasks), [tasks]);
  const [isOpen, setIsOpen] = useState(fullText);
  const [limit, setLimit] = useState(DONE_LIST_PAGE_SIZE);
  if (done.length === 0) return null;

  return (
    <section className="done-tasks">
      <button
        type="button"
        className="count-header on-page full"
        aria-expanded={isOpen}
        onClick={() => setIsOpen(!isOpen)}
      >
        <b>Erledigt</b>
        <Badge variant="count" tone="var(--hue-grey)">
          {done.length}
        </Badge>
        <i />
        <ChevronDown aria-hidden="true" />
      </button>
      {isOpen &&
        done
          .slice(0, limit)
          .map((task) => (
            <TaskRow
              key={task.id}
              task={task}
              subject={subjById.get(task.subjectId)}
              now={now}
              fullText={fullText}
              onToggle={toggleTask}
              onOpen={onOpen}
            />
          ))}
      {isOpen && done.length > limit && (
        <ShowMoreButton
          count={done.length - limit}
          onClick={() => setLimit(limit + 2 * DONE_LIST_PAGE_SIZE)}
        />
      )}
    </section>
  );
}
