import type { ReactNode, Ref } from 'react';
import { classNames } from './classNames.ts';
import { wheelToHorizontalScroll } from './wheelToHorizontalScroll.ts';

export interface ChipsProps {
  children: ReactNode;
  /** Several lines instead of one row that scrolls sideways. */
  wrap?: boolean;
  ref?: Ref<HTMLDivElement>;
}

export function Chips({ children, wrap = false, ref }: ChipsProps) {
  return (
    <div
      ref={ref}
      className={classNames('chips', wrap && 'wrap')}
      // Keeps the swipe back to the previous page out of the row.
      data-swipe-row={wrap ? undefined : ''}
      onWheel={wrap ? undefined : wheelToHorizontalScroll}
    >
      {children}
    </div>
  );
}
