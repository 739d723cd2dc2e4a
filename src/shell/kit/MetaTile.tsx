import type { ReactNode } from 'react';

interface MetaTileProps {
  icon: ReactNode;
  label: ReactNode;
  children: ReactNode;
}

/** One fact of a detail sheet: what it is, and the value below. */
export function MetaTile({ icon, label, children }: MetaTileProps) {
  return (
    <div className="well meta-tile">
      <span className="small">
        {icon}
        {label}
      </span>
      <div className="title">{children}</div>
    </div>
  );
}

/** The facts of a detail sheet, as many in a row as fit. */
export function MetaTiles({ children }: { children: ReactNode }) {
  return <div className="meta-tiles">{children}</div>;
}
