import type { ReactNode } from 'react';
import { Card } from './Card.tsx';
import { classNames } from './classNames.ts';

interface EmptyStateProps {
  icon?: ReactNode;
  title: ReactNode;
  description?: ReactNode;
  action?: ReactNode;
  /** A small tile for use inside cards. */
  compact?: boolean;
  /** One row on its own card, for a list that is often empty or is below other content. */
  asRow?: boolean;
  /** Colours the icon, such as `var(--hue-red)` for a page that failed. */
  tone?: string;
  className?: string;
}

export function EmptyState({
  icon,
  title,
  description,
  action,
  compact = false,
  asRow = false,
  tone,
  className,
}: EmptyStateProps) {
  return (
    <div className={classNames('empty', compact && 'compact', asRow && 'card as-row', className)}>
      {icon && (
        <span className={classNames('ico', tone && 'tone')} style={{ '--tone': tone }}>
          {icon}
        </span>
      )}
      <div className="empty-text">
        {compact || asRow ? <h3>{title}</h3> : <h2>{title}</h2>}
        {description && <p>{description}</p>}
      </div>
      {action}
    </div>
  );
}

/** An `EmptyState` on a card of its own, which gets the class. */
export function EmptyCard({ className, ...state }: EmptyStateProps) {
  return (
    <Card className={className}>
      <EmptyState {...state} />
    </Card>
  );
}
