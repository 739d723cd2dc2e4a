/*
 * Lets a task be dragged onto a day of the planner. The controller reports start, move, end and
 * cancel; state holds the dragged task and the day under the pointer, while the card's position
 * bypasses React and goes straight to its style. On a drop, the day found at the pointer becomes
 * the task's due date in the store. The caller has to render `floatingCard` itself.
 */
import './tasks.css';
import { type Ref, useMemo, useRef, useState } from 'react';
import { createPortal, flushSync } from 'react-dom';
import type { Task } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import type { TaskDragController } from './TaskDragHandle.tsx';

/** Dragging a task onto a day. Nothing renders while the pointer stays over the same day. */
export function useTaskDrag() {
  const [task, setTask] = useState<Task | null>(null);
  const [hoverTs, setHoverTs] = useState<number | null>(null);
  const card = useRef<HTMLDivElement>(null);

  // Rebuilt only when the dragged task changes, so `onEnd` knows the current task while mere moves
  // leave the controller's identity alone.
  const drag = useMemo((): TaskDragController => {
    function clear() {
      setTask(null);
      setHoverTs(null);
    }
    return {
      activeId: task?.id ?? null,
      // Rendered at once, so that the dragged card exists when the pointer first moves.
      onStart: (dragged) => flushSync(() => setTask(dragged)),
      onMove(x, y) {
        setHoverTs(dropDayAtPoint(x, y));
        card.current?.style.setProperty('translate', `${x}px ${y}px`);
      },
      onEnd(x, y) {
        // Looked up afresh, because `hoverTs` is not a dependency of the memo and would be
        // outdated in here. A drop outside all days yields null and changes nothing.
        const day = dropDayAtPoint(x, y);
        if (task && day !== null) void moveTask(task, day);
        clear();
      },
      onCancel: clear,
    };
  }, [task]);

  const floatingCard = task && createPortal(<DraggedTask ref={card} task={task} />, document.body);
  return { drag, hoverTs, floatingCard };
}

function DraggedTask({ task, ref }: { task: Task; ref: Ref<HTMLDivElement> }) {
  const subject = useAppStore((state) => state.subjects.find(({ id }) => id === task.subjectId));
  return (
    <div ref={ref} className="dragged-task" aria-hidden="true">
      <span className="check" />
      <span className="grow">
        <b className="title line-clamp-2">{task.title}</b>
        {subject && (
          <span className="meta flex items-center gap-1.5">
            <i className="dot tone" style={{ '--tone': subject.color }} />
            <span className="cut">{subject.name}</span>
          </span>
        )}
      </span>
    </div>
  );
}

/** Every day in the week, month and agenda has its local midnight in `data-daydrop`. */
function dropDayAtPoint(x: number, y: number): number | null {
  // The elements come topmost first. The floating card has no `data-daydrop`, so the search passes
  // it and finds the day below.
  const day = document.elementsFromPoint(x, y).find((one) => one.hasAttribute('data-daydrop'));
  return day ? Number(day.getAttribute('data-daydrop')) : null;
}

async function moveTask({ id }: Task, dueDate: number): Promise<void> {
  try {
    await useAppStore.getState().updateTask(id, { dueDate });
  } catch (error) {
    // `onEnd` does not wait for the update, so a failure has to end here or it would be an
    // unhandled rejection.
    console.warn('moveTask error:', error);
  }
}
