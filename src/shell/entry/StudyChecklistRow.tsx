import { X } from 'lucide-react';
import type { KeyboardEvent } from 'react';
import type { StudyChecklistItem, StudyStatus } from '#/data/model/records.ts';
import { useDraft } from '../hooks/useDraft.ts';
import { DragHandle } from '../kit/DragHandle.tsx';
import { growWithText } from '../kit/growWithText.ts';
import { StudyTrafficLight } from './StudyTrafficLight.tsx';

interface StudyChecklistRowProps {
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

  return (
    <li>
      <DragHandle title="Zum Verschieben ziehen" onMove={onMove} />
      {/* A text area, so that a long topic wraps. */}
      <textarea
        {...label}
        ref={growWithText}
        rows={1}
        enterKeyHint="done"
        aria-label="Thema"
        placeholder="Thema beschreiben"
        onDoubleClick={() => onCycle(item.id, item.status)}
        onKeyDown={finishOnEnter}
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

function finishOnEnter(event: KeyboardEvent<HTMLElement>) {
  if (event.key !== 'Enter') return;
  event.preventDefault();
  event.currentTarget.blur();
}
