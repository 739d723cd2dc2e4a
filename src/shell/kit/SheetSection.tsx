import type { ReactNode } from 'react';
import { Badge } from './Badge.tsx';

interface SheetSectionProps {
  title: ReactNode;
  /** Shown as a badge at the right of the heading. */
  count?: ReactNode;
  children: ReactNode;
}

/** A list or a text of a sheet's body, under its heading. */
export function SheetSection({ title, count, children }: SheetSectionProps) {
  return (
    <section className="sheet-section">
      <div>
        <h3 className="caps">{title}</h3>
        {count !== undefined && <Badge>{count}</Badge>}
      </div>
      {children}
    </section>
  );
}
