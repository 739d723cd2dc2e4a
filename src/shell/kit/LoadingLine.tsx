/*
 * Shows a spinner and a text that screen readers can announce as status.
 */
import type { ReactNode } from 'react';

export function LoadingLine({ children = 'Einen Moment …' }: { children?: ReactNode }) {
  return (
    <p className="small loading-line" role="status">
      <i className="spin" />
      {children}
    </p>
  );
}
