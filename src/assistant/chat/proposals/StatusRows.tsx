import './proposals.css';
import { CircleCheck, Sparkles } from 'lucide-react';
import { Button } from '#/shell/kit/Button.tsx';
import { classNames } from '#/shell/kit/classNames.ts';
import { AssistantIcon } from '../cards/AssistantIcon.tsx';
import { useChat } from '../useChatHandlers.ts';
import type { ActionResult } from './actionTools.ts';

export function WorkingRow({ children }: { children: string }) {
  return (
    <p className="proposal-status" role="status">
      <Sparkles className="animate-pulse text-accent-text" aria-hidden="true" />
      {children}
    </p>
  );
}

interface DoneRowProps {
  result?: ActionResult;
  /** Shown unless the result has a note. */
  label: string;
  isUndoing?: boolean;
  onUndo: () => void;
}

export function DoneRow({ result = {}, label, isUndoing, onUndo }: DoneRowProps) {
  const { navigate, thenFocusLine } = useChat();
  const { note = label, open, undo } = result;
  return (
    <div className="flex flex-wrap items-center justify-end gap-2">
      <p
        className={classNames('proposal-status good flex-auto', open && 'basis-full')}
        role="status"
      >
        <CircleCheck aria-hidden="true" />
        {note}
      </p>
      {open && (
        <Button variant="soft" size="sm" onClick={() => navigate(open.path)}>
          {open.label}
          <AssistantIcon name="open" />
        </Button>
      )}
      {undo && (
        <Button
          size="sm"
          icon={<AssistantIcon name="undo" />}
          busy={isUndoing}
          onClick={thenFocusLine(onUndo)}
        >
          Rückgängig
        </Button>
      )}
    </div>
  );
}

export function UndoneRow() {
  return (
    <p className="proposal-status" role="status">
      <AssistantIcon name="undo" />
      Rückgängig gemacht
    </p>
  );
}
