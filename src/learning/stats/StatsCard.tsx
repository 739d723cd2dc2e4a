import type { ReactNode } from 'react';
import { Link } from 'react-router';
import { Card } from '#/shell/kit/Card.tsx';
import { classNames } from '#/shell/kit/classNames.ts';

interface StatsCardProps {
  label?: string;
  title: string;
  right?: ReactNode;
  className?: string;
  children: ReactNode;
}

export function StatsCard({ label, title, right, className, children }: StatsCardProps) {
  return (
    <Card className={classNames('@container flex min-w-0 flex-col', className)}>
      <div className="mb-4 flex flex-wrap items-center gap-3">
        <div className="grow basis-35">
          {label && <span className="caps mb-0.5 block">{label}</span>}
          <h2>{title}</h2>
        </div>
        {right}
      </div>
      {children}
    </Card>
  );
}

interface StatsCardEmptyProps {
  children: ReactNode;
  /** A link to the page that produces the missing data; by default to the timer. */
  action?: { label: string; path: string };
}

const OPEN_TIMER = { label: 'Timer öffnen', path: '/lernen/fokus' };

export function StatsCardEmpty({ children, action = OPEN_TIMER }: StatsCardEmptyProps) {
  return (
    <div className="my-auto grid justify-items-center gap-3 py-3 text-center">
      <p className="small max-w-72 text-balance">{children}</p>
      <Link className="btn soft sm" to={action.path}>
        {action.label}
      </Link>
    </div>
  );
}
