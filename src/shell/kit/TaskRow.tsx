import { Check } from 'lucide-react';
import type { ReactNode } from 'react';
import { classNames } from './classNames.ts';

export interface TaskRowProps {
  title: string;
  /** Second line; `dot` is the subject's colour before it. */
  meta?: ReactNode;
  dot?: string;
  done: boolean;
  /** Tints the row. */
  urgency?: 'today' | 'tomorrow';
  /** Right end, such as a `Badge` with the day. */
  right?: ReactNode;
  onToggle: () => void;
  onOpen: () => void;
}

export function TaskRow(props: TaskRowProps) {
  const { title, meta, dot, done, urgency, right, onToggle, onOpen } = props;
  return (
    <div className={classNames('task tone', done ? 'done' : urgency)}>
      <button
        type="button"
        className="check"
        aria-pressed={done}
        aria-label={done ? 'Wieder als offen markieren' : 'Aufgabe abhaken'}
        onClick={onToggle}
      >
        <Check />
      </button>
      <button type="button" className="txt" onClick={onOpen}>
        <span className="title cut">{title}</span>
        {meta && (
          <span className="meta">
            {dot && <i className="dot tone" style={{ '--tone': dot }} />}
            {meta}
          </span>
        )}
      </button>
      {right}
    </div>
  );
}
