import { X } from 'lucide-react';
import type { KeyboardEvent } from 'react';
import type { StudyChecklistItem, StudyStatus } from '#/data/model/records.ts';
import { useDraft } from '../hooks/useDraft.ts';
import { Button } from '../kit/Button.tsx';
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
    <li className="flex min-h-[48px] items-center gap-[4px]">
      <DragHandle title="Zum Verschieben ziehen" onMove={onMove} />
      {/* A text area, so that a long topic wraps. */}
      <textarea
        {...label}
        ref={growWithText}
        className="field-sizing-content min-w-0 flex-1 resize-none rounded-sm p-[11px_6px_11px_2px] font-medium text-(length:--fs-input) text-strong leading-snug"
        rows={1}
        enterKeyHint="done"
        aria-label="Thema"
        placeholder="Thema beschreiben"
        onDoubleClick={() => onCycle(item.id, item.status)}
        onKeyDown={finishOnEnter}
      />
      <StudyTrafficLight
        status={item.status}
        onChange={(status) => onUpdate(item.id, { status })}
      />
      <Button
        variant="quiet"
        className="w-[36px]"
        icon={<X />}
        title="Punkt entfernen"
        onClick={() => onRemove(item.id)}
      />
    </li>
  );
}

function finishOnEnter(event: KeyboardEvent<HTMLElement>) {
  if (event.key !== 'Enter') return;
  event.preventDefault();
  event.currentTarget.blur();
}
