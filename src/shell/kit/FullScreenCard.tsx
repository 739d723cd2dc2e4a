import type { ReactNode } from 'react';

interface FullScreenCardProps {
  icon: ReactNode;
  /** Colours the icon's tile. */
  tone?: string;
  /** Large, between icon and title. */
  number?: string;
  title: string;
  text: string;
  actions?: ReactNode;
}

/** A page that has nothing but one message. Uses neither the store nor the router. */
export function FullScreenCard({ icon, tone, number, title, text, actions }: FullScreenCardProps) {
  return (
    <main className="grid min-h-dvh place-items-center p-4">
      <div className="card empty w-full max-w-md">
        <span className={tone ? 'ico tone' : 'ico'} style={{ '--tone': tone }}>
          {icon}
        </span>
        {number && <b className="font-display text-[4rem] leading-none text-strong">{number}</b>}
        <h1 className="text-xl">{title}</h1>
        <p>{text}</p>
        {actions && <div className="flex flex-wrap justify-center gap-2 pt-2">{actions}</div>}
      </div>
    </main>
  );
}
