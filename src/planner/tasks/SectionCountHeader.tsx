import './tasks.css';
import type { ReactNode } from 'react';
import { Badge } from '#/shell/kit/Badge.tsx';

interface SectionCountHeaderProps {
  title: string;
  /** Without a count, the header looks like a small divider inside a list. */
  count?: number;
  icon?: ReactNode;
}

export function SectionCountHeader({ title, count, icon }: SectionCountHeaderProps) {
  return (
    <div className="count-header on-page full">
      {icon}
      {count === undefined ? <span className="small">{title}</span> : <b>{title}</b>}
      {count !== undefined && <Badge variant="count">{count}</Badge>}
      <i />
    </div>
  );
}
