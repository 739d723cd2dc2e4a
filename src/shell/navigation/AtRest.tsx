import { Activity, type ReactNode } from 'react';

interface AtRestProps {
  isResting: boolean;
  children: ReactNode;
}

const NEVER = new Promise(() => {});

/** While resting, the children are hidden and keep their state, without effects or renders. */
export function AtRest(props: AtRestProps) {
  return (
    <Activity mode={props.isResting ? 'hidden' : 'visible'}>
      <HeldBack {...props} />
    </Activity>
  );
}

/**
 * `Activity` alone would render a hidden page at every change of the address or the data. A child
 * that suspends prevents that.
 */
function HeldBack({ isResting, children }: AtRestProps) {
  if (isResting) throw NEVER;
  return children;
}
