import { CircleCheck, Info, TriangleAlert } from 'lucide-react';
import type { ReactNode } from 'react';
import { useAnswerInView } from './useAnswerInView.ts';

const KINDS = {
  error: { tone: 'var(--hue-red)', Icon: TriangleAlert, role: 'alert' },
  warning: { tone: 'var(--hue-amber)', Icon: TriangleAlert, role: undefined },
  info: { tone: undefined, Icon: Info, role: undefined },
  success: { tone: 'var(--hue-emerald)', Icon: CircleCheck, role: 'status' },
};

interface NoticeProps {
  kind?: keyof typeof KINDS;
  title?: ReactNode;
  icon?: ReactNode;
  /** Scrolls into view, as the result of an action. Defaults to true for errors and successes. */
  isAnswer?: boolean;
  children?: ReactNode;
}

/** What went wrong or needs to be known, beside the thing it is about. */
export function Notice({ kind = 'error', title, icon, isAnswer, children }: NoticeProps) {
  const { tone, Icon, role } = KINDS[kind];
  const notice = useAnswerInView<HTMLDivElement>(isAnswer ?? role !== undefined);
  return (
    <div ref={notice} className="notice tone" style={{ '--tone': tone }} role={role}>
      {icon ?? <Icon aria-hidden="true" />}
      <div className="grow">
        {title && <b>{title}</b>}
        {children}
      </div>
    </div>
  );
}
