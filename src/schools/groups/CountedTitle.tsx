import type { ReactNode } from 'react';
import { Badge } from '#/shell/kit/Badge.tsx';

/** The title of a card, with the number of its rows when it has any. */
export function CountedTitle({ count, children }: { count: number; children: ReactNode }) {
  return (
    <span className="flex items-center gap-2.5 whitespace-normal">
      {children}
      {count > 0 && <Badge variant="count">{count}</Badge>}
    </span>
  );
}
