import type { ReactNode } from 'react';
import { Card } from '#/shell/kit/Card.tsx';

interface IntegrationCardProps {
  icon: ReactNode;
  title: string;
  subtitle: string;
  /** Shown at the end of the header. */
  right?: ReactNode;
  text?: string;
  children: ReactNode;
}

/** A card for connecting the planner with another app. */
export function IntegrationCard(props: IntegrationCardProps) {
  const { icon, title, subtitle, right, text, children } = props;
  return (
    <Card className="grid gap-3">
      <div className="flex items-center gap-3">
        {icon}
        <div className="min-w-0 grow">
          <h2 className="font-display font-semibold text-lg text-strong">{title}</h2>
          <p className="small">{subtitle}</p>
        </div>
        {right}
      </div>
      {text && <p className="text-second text-sm">{text}</p>}
      {children}
    </Card>
  );
}
