import { GripVertical, X } from 'lucide-react';
import type { KeyboardEvent, PointerEvent } from 'react';
import type { StudyChecklistItem, StudyStatus } from '#/data/records.ts';
import { dragRow } from '#/shell/dragRow.ts';
import { useDraft } from '#/shell/useDraft.ts';
import { StudyTrafficLight } from './StudyTrafficLight.tsx';

export interface StudyChecklistRowProps {
  item: StudyChecklistItem;
  onUpdate: (id: string, patch: Partial<StudyChecklistItem>) => void;
  onRemove: (id: string) => void;
  onCycle: (id: string, status: StudyStatus) => void;
  /** From one place in the list to another. */
  onMove: (from: number, to: number) => void;
}

export function StudyChecklistRow(props: StudyChecklistRowProps) {
  const { item, onUpdate, onRemove, onCycle, onMove } = props;
  const label = useDraft(item.label, (text) => onUpdate(item.id, { label: text }));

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
    <li>
      <button
        type="button"
        className="handle"
        title="Zum Verschieben ziehen"
        aria-label="Zum Verschieben ziehen"
        onPointerDown={startDrag}
        onKeyDown={moveWithKey}
      >
        <GripVertical />
      </button>
      <input
        {...label}
        aria-label="Thema"
        placeholder="Thema beschreiben"
        onDoubleClick={() => onCycle(item.id, item.status)}
        onKeyDown={(event) => event.key === 'Enter' && event.currentTarget.blur()}
      />
      <StudyTrafficLight
        size="sm"
        status={item.status}
        onChange={(status) => onUpdate(item.id, { status })}
      />
      <button
        type="button"
        className="remove"
        title="Punkt entfernen"
        aria-label="Punkt entfernen"
        onClick={() => onRemove(item.id)}
      >
        <X />
      </button>
    </li>
  );
}
