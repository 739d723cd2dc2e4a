import type { ReactNode } from 'react';
import { EmptyState } from '#/shell/kit/EmptyState.tsx';

export interface FullScreenCardProps {
  icon: ReactNode;
  title: string;
  text: string;
  /** Large, between icon and title. */
  number?: string;
  /** Colours the icon's tile. */
  tone?: string;
  actions?: ReactNode;
}

/** A page that has nothing but one message. Uses neither the store nor the router. */
export function FullScreenCard({ icon, title, text, number, tone, actions }: FullScreenCardProps) {
  return (
    <main className="grid min-h-dvh place-items-center p-4">
      <div className="card w-full max-w-md">
        {number && (
          <p className="font-head pt-6 text-center text-[4rem] leading-none font-bold text-strong">
            {number}
          </p>
        )}
        <EmptyState
          icon={icon}
          tone={tone}
          title={title}
          description={text}
          action={
            actions && <div className="flex flex-wrap justify-center gap-2 pt-2">{actions}</div>
          }
        />
      </div>
    </main>
  );
}
