import type { ReactNode } from 'react';

/** A row of a summary; several stand in a list with the classes "card sum". */
export function SetupFact({ icon, children }: { icon: ReactNode; children: ReactNode }) {
  return (
    <li>
      <span className="chipicon" aria-hidden="true">
        {icon}
      </span>
      <span>{children}</span>
    </li>
  );
}
