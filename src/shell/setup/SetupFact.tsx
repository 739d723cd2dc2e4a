import type { ReactNode } from 'react';

/** A row of a summary; put several into a list with the classes "card rows". */
export function SetupFact({ icon, children }: { icon: ReactNode; children: ReactNode }) {
  return (
    <li className="row arrives min-h-[60px] gap-3.5 font-semibold text-strong wrap-anywhere">
      <span className="chipicon size-[38px] rounded-[13px]" aria-hidden="true">
        {icon}
      </span>
      <span>{children}</span>
    </li>
  );
}
