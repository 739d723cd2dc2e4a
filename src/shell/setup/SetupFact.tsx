import type { ReactNode } from 'react';

/** A row of a summary; put several into a list with the classes "card sum". */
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
