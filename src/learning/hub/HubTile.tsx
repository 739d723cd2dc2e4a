import { ChevronRight } from 'lucide-react';
import type { ReactNode } from 'react';
import { Link } from 'react-router';
import { dayOffsetFromToday } from '#/data/base/dates.ts';
import { classNames } from '#/shell/kit/classNames.ts';
import { dueDaysLabel } from './upcomingTests.ts';

const SOON_DAYS = 3;

interface HubTileProps {
  /** Becomes `data-flip`, by which the style sheet and `useFlipLayout` find the tile. */
  name: 'focus' | 'stats' | 'check' | 'cards' | 'tests';
  isLeaving?: boolean;
  className?: string;
  /** Tints the tile in this colour. */
  tone?: string;
  children: ReactNode;
}

export function HubTile({ name, isLeaving, className, tone, children }: HubTileProps) {
  return (
    <section
      className={classNames('card arrives hub-tile', tone && 'tone tint', className)}
      style={{ '--tone': tone }}
      data-flip={name}
      data-leaving={isLeaving || undefined}
    >
      {children}
    </section>
  );
}

export function HeadLink({ to, icon, title }: { to: string; icon: ReactNode; title: string }) {
  return (
    <Link className="sec -mt-1.5 mb-2 min-h-11 rounded-sm" to={to}>
      <span className="chipicon">{icon}</span>
      <h2>{title}</h2>
      <ChevronRight className="size-4.5 text-muted" aria-hidden="true" />
    </Link>
  );
}

export function HubFigure({
  caption,
  value,
  unit,
}: {
  caption: ReactNode;
  value: number;
  unit: string;
}) {
  return (
    <p className="min-w-0">
      {caption}
      <span className="mt-1 block whitespace-nowrap font-medium text-second">
        <b className="big num mr-0.5">{value}</b> {unit}
      </span>
    </p>
  );
}

export function DueDays({ date }: { date: number }) {
  const days = dayOffsetFromToday(date);
  return (
    <span
      className={classNames(
        'whitespace-nowrap font-semibold text-sm',
        days <= SOON_DAYS ? 'tone text-tone-text' : 'text-second',
      )}
      style={{ '--tone': 'var(--hue-orange)' }}
    >
      {dueDaysLabel(days)}
    </span>
  );
}
