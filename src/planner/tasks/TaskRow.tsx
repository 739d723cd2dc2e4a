import './tasks.css';
import { memo, useState } from 'react';
import type { Subject, Task } from '#/data/model/records.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { classNames } from '#/shell/kit/classNames.ts';
import { TaskRow as KitTaskRow } from '#/shell/kit/TaskRow.tsx';
import { type TaskDragController, TaskDragHandle } from './TaskDragHandle.tsx';
import { type DueLabel, taskDoneLabel, taskDueLabel } from './taskLabels.ts';

/** The pupil sees the tick before the row moves to the done ones. */
const TICK_MS = 280;

const URGENT_HUES = { today: 'var(--hue-rose)', tomorrow: 'var(--hue-orange)' };

export interface TaskRowProps {
  task: Task;
  subject?: Subject;
  /** Only its day counts: with `useToday` the rows rest until midnight. */
  now: number;
  drag?: TaskDragController;
  onToggle: (taskId: string) => void | Promise<void>;
  onOpen: (task: Task) => void;
  /** Title and the subject's dot alone. */
  compact?: boolean;
  /** The whole title, and the note below it. */
  fullText?: boolean;
}

export const TaskRow = memo(function TaskRow(props: TaskRowProps) {
  const { task, subject, now, drag, onOpen, compact = false, fullText = false } = props;
  const { isTicking, toggle } = useTick(task, props.onToggle);
  const due = task.done ? null : taskDueLabel(task.dueDate, now);
  const meta = [subject?.name, task.done && taskDoneLabel(task.doneAt, now)].filter(Boolean);

  return (
    <KitTaskRow
      className={classNames('task-row', drag?.activeId === task.id && 'dragged')}
      title={task.title}
      wrap={fullText}
      note={fullText ? task.description : undefined}
      meta={!compact && meta.length > 0 && <span className="cut">{meta.join(' · ')}</span>}
      dot={subject?.color}
      done={task.done}
      ticked={task.done || isTicking}
      urgency={urgencyOf(due)}
      onToggle={toggle}
      onOpen={() => onOpen(task)}
      right={
        <>
          {compact && subject && <i className="dot tone" style={{ '--tone': subject.color }} />}
          {!compact && due && <DueBadge due={due} />}
          {drag && !task.done && <TaskDragHandle task={task} drag={drag} />}
        </>
      }
    />
  );
});

function useTick(task: Task, onToggle: TaskRowProps['onToggle']) {
  const [isTicking, setIsTicking] = useState(false);

  async function toggle() {
    if (isTicking) return;
    try {
      if (!task.done) {
        setIsTicking(true);
        // Never cancelled: the tick counts also when the row leaves meanwhile.
        await new Promise((resolve) => setTimeout(resolve, TICK_MS));
      }
      await onToggle(task.id);
    } catch (error) {
      console.warn('toggleTask error:', error);
    } finally {
      setIsTicking(false);
    }
  }

  return { isTicking, toggle };
}

function DueBadge({ due }: { due: DueLabel }) {
  const urgency = urgencyOf(due);
  if (!urgency) return <Badge variant="plain">{due.text}</Badge>;
  return <Badge tone={URGENT_HUES[urgency]}>{due.text}</Badge>;
}

function urgencyOf(due: DueLabel | null): 'today' | 'tomorrow' | undefined {
  return due?.tone === 'today' || due?.tone === 'tomorrow' ? due.tone : undefined;
}
