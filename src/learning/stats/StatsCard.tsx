import type { ReactNode } from 'react';
import { Card } from '#/shell/kit/Card.tsx';
import { classNames } from '#/shell/kit/classNames.ts';

export interface StatsCardProps {
  label?: string;
  title: string;
  /** Beside the title. */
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

export function StatsCardEmpty({ children }: { children: ReactNode }) {
  return <p className="small my-auto py-6 text-center">{children}</p>;
}
