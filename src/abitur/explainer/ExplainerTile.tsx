import type { ReactNode } from 'react';

interface ExplainerTileProps {
  tone: string;
  icon?: ReactNode;
  title: string;
  /** At the end of the heading's line. */
  aside?: string;
  children: ReactNode;
}

export function ExplainerTile({ tone, icon, title, aside, children }: ExplainerTileProps) {
  return (
    <section
      className="tone flex flex-1 basis-52 flex-col gap-1.5 rounded-md bg-tone-soft p-3.5 text-sm"
      style={{ '--tone': tone }}
    >
      <h3 className="flex items-center gap-2 font-bold font-sans text-sm text-tone-text [&>svg]:size-4">
        {icon}
        {title}
        {aside && <span className="ml-auto whitespace-nowrap font-medium">{aside}</span>}
      </h3>
      {children}
    </section>
  );
}
