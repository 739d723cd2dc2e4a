import { CircleCheck, Info, TriangleAlert } from 'lucide-react';
import type { ReactNode } from 'react';

const KINDS = {
  error: { tone: 'var(--hue-red)', Icon: TriangleAlert, role: 'alert' },
  warning: { tone: 'var(--hue-amber)', Icon: TriangleAlert, role: undefined },
  info: { tone: undefined, Icon: Info, role: undefined },
  success: { tone: 'var(--hue-emerald)', Icon: CircleCheck, role: 'status' },
};

export interface NoticeProps {
  kind?: keyof typeof KINDS;
  title?: ReactNode;
  icon?: ReactNode;
  children?: ReactNode;
}

/** What went wrong or needs to be known, beside the thing it is about. */
export function Notice({ kind = 'error', title, icon, children }: NoticeProps) {
  const { tone, Icon, role } = KINDS[kind];
  return (
    <div className="notice tone" style={{ '--tone': tone }} role={role}>
      {icon ?? <Icon aria-hidden="true" />}
      <div className="grow">
        {title && <b>{title}</b>}
        {children}
      </div>
    </div>
  );
}
