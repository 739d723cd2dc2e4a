import { Activity, type ReactNode } from 'react';

export interface AtRestProps {
  isResting: boolean;
  children: ReactNode;
}

const NEVER = new Promise(() => {});

/** What rests is hidden and keeps its state. Its effects have ended, and nothing of it renders. */
export function AtRest(props: AtRestProps) {
  return (
    <Activity mode={props.isResting ? 'hidden' : 'visible'}>
      <HeldBack {...props} />
    </Activity>
  );
}

/**
 * `Activity` alone would render a hidden page at every change of the address, and with the newest
 * data compute all of it anew. It does not get past a part that waits.
 */
function HeldBack({ isResting, children }: AtRestProps) {
  if (isResting) throw NEVER;
  return children;
}
