import type { ReactNode } from 'react';
import { classNames } from './classNames.ts';
import { useChipRow } from './useChipRow.ts';
import { wheelToHorizontalScroll } from './wheelToHorizontalScroll.ts';

interface ChipsProps {
  children: ReactNode;
  /** Several lines on phones, too. */
  wrap?: boolean;
  /** The accessible name, for a row that is not in a `FormField`. */
  label?: string;
  className?: string;
}

/**
 * A row of `Chip`s. On phones it scrolls, fades out where there is more and shows the chosen chip;
 * from 768 px it wraps. It is one Tab stop, and the arrow keys move inside it.
 */
export function Chips({ children, wrap = false, label, className }: ChipsProps) {
  return (
    <div
      {...useChipRow()}
      role="toolbar"
      aria-label={label}
      className={classNames('chips', wrap && 'wrap', className)}
      // A swipe that starts in this row scrolls it instead of going back to the previous page.
      data-swipe-row={wrap ? undefined : ''}
      onWheel={wrap ? undefined : wheelToHorizontalScroll}
    >
      {children}
    </div>
  );
}
