import type { ReactNode } from 'react';

interface SpokenProps {
  /** The whole name of the control. */
  name: string;
  /** The shorter text that is seen. */
  children: ReactNode;
}

/** The text of a control that has room for a short form only; screen readers say the name. */
export function Spoken({ name, children }: SpokenProps) {
  return (
    <>
      <span className="vh">{name}</span>
      <span aria-hidden="true">{children}</span>
    </>
  );
}
