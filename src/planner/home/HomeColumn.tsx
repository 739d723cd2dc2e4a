import './home.css';
import type { ReactNode } from 'react';

interface HomeColumnHeaderProps {
  title: string;
  icon?: ReactNode;
  /** A pulsing dot in place of the icon. */
  live?: boolean;
  /** Shown after the title. */
  meta?: string | null;
}

interface HomeColumnProps extends HomeColumnHeaderProps {
  /** The animation of a saved entry ends at the column with this name. */
  flyTarget?: string;
  children: ReactNode;
}

export function HomeColumn({ flyTarget, children, ...header }: HomeColumnProps) {
  return (
    <section className="home-column" aria-label={header.title} data-fly-target={flyTarget}>
      <HomeColumnHeader {...header} />
      {children}
    </section>
  );
}

function HomeColumnHeader({ title, icon, live, meta }: HomeColumnHeaderProps) {
  return (
    <div className="home-column-head on-page">
      {live ? (
        <i className="tone grid size-[19px] place-items-center text-tone-mark [--tone:var(--hue-rose)]">
          <i className="pulse" />
        </i>
      ) : (
        icon
      )}
      <h2>{title}</h2>
      {meta && <span className="small">· {meta}</span>}
    </div>
  );
}
