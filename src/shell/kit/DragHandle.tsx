import { GripVertical } from 'lucide-react';
import type { KeyboardEvent, PointerEvent } from 'react';
import { dragRow } from '../touch/dragRow.ts';

interface DragHandleProps {
  title: string;
  /** For screen readers; defaults to the title. */
  label?: string;
  /** From one place in the list to another. */
  onMove: (from: number, to: number) => void;
}

/** Moves the list item that contains it, by dragging or with the arrow keys. */
export function DragHandle({ title, label = title, onMove }: DragHandleProps) {
  function startDrag(event: PointerEvent<HTMLElement>) {
    const row = event.currentTarget.closest('li');
    if (row) dragRow(event.nativeEvent, row, onMove);
  }

  function moveWithKey(event: KeyboardEvent<HTMLElement>) {
    const step = { ArrowUp: -1, ArrowDown: 1 }[event.key];
    const row = event.currentTarget.closest('li');
    if (!step || !row?.parentElement) return;
    event.preventDefault();
    const rows = [...row.parentElement.children];
    const from = rows.indexOf(row);
    if (rows[from + step]) onMove(from, from + step);
  }

  return (
    <button
      type="button"
      className="drag-handle"
      title={title}
      aria-label={label}
      onPointerDown={startDrag}
      onKeyDown={moveWithKey}
    >
      <GripVertical />
    </button>
  );
}
