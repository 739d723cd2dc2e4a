import './tasks.css';
import { GripVertical } from 'lucide-react';
import { type PointerEvent, useEffect, useEffectEvent, useRef } from 'react';
import type { Task } from '#/data/model/records.ts';
import { classNames } from '#/shell/kit/classNames.ts';

/** A shorter move does not drag the task. */
const DRAG_START_PX = 3;

/** Coordinates are those of the viewport. */
export interface TaskDragController {
  activeId: string | null;
  onStart: (task: Task) => void;
  onMove: (x: number, y: number) => void;
  onEnd: (x: number, y: number) => void;
  /** The drag was given up, for example with Escape: nothing is dropped. */
  onCancel: () => void;
}

/** For pointers only; with the keyboard, the task's editor sets the day. */
export function TaskDragHandle({ task, drag }: { task: Task; drag: TaskDragController }) {
  const handle = useRef<HTMLButtonElement>(null);
  const press = useRef<{ x: number; y: number; isDragging: boolean } | null>(null);

  const cancel = useEffectEvent(() => {
    if (press.current?.isDragging) drag.onCancel();
    press.current = null;
    handle.current?.style.removeProperty('translate');
  });
  // The row can disappear in the middle of a drag, when another device ticks the task.
  useEffect(() => () => cancel(), []);
  const isDragging = drag.activeId === task.id;
  useEffect(() => {
    if (!isDragging) return;
    const giveUp = ({ key }: KeyboardEvent) => key === 'Escape' && cancel();
    addEventListener('keydown', giveUp);
    return () => removeEventListener('keydown', giveUp);
  }, [isDragging]);

  function start(event: PointerEvent<HTMLElement>) {
    if (event.button !== 0) return;
    event.currentTarget.setPointerCapture(event.pointerId);
    press.current = { x: event.clientX, y: event.clientY, isDragging: false };
  }

  function move({ clientX, clientY, currentTarget }: PointerEvent<HTMLElement>) {
    if (!press.current) return;
    const [dx, dy] = [clientX - press.current.x, clientY - press.current.y];
    if (!press.current.isDragging) {
      if (Math.hypot(dx, dy) < DRAG_START_PX) return;
      press.current.isDragging = true;
      drag.onStart(task);
    }
    currentTarget.style.translate = `${dx}px ${dy}px`;
    drag.onMove(clientX, clientY);
  }

  function end(event: PointerEvent<HTMLElement>) {
    const wasDragging = press.current?.isDragging;
    press.current = null;
    event.currentTarget.style.translate = '';
    if (!wasDragging) return;
    if (event.type === 'pointerup') drag.onEnd(event.clientX, event.clientY);
    else drag.onCancel();
  }

  return (
    <button
      ref={handle}
      type="button"
      className={classNames('task-drag-handle', isDragging && 'cursor-grabbing transition-none')}
      tabIndex={-1}
      aria-hidden="true"
      title="Auf einen Tag ziehen"
      data-no-swipe-nav=""
      onPointerDown={start}
      onPointerMove={move}
      onPointerUp={end}
      onLostPointerCapture={end}
    >
      <GripVertical />
    </button>
  );
}
