import { Check, ChevronRight, type LucideIcon } from 'lucide-react';
import type { ReactNode } from 'react';
import { Link } from 'react-router';
import { Badge } from '#/shell/kit/Badge.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { Tile } from '#/shell/kit/Tile.tsx';

export interface HolidayLink {
  Icon: LucideIcon;
  title: string;
  detail: string;
  path: string;
  isDone?: boolean;
}

interface HolidayCardFrameProps {
  holidayName: string;
  /** Shown to the right of the holiday's name. */
  status?: ReactNode;
  title: string;
  text: string;
  children: ReactNode;
}

export function HolidayCardFrame(props: HolidayCardFrameProps) {
  return (
    <Card tone="var(--theme-primary)">
      <div className="flex flex-wrap items-center justify-between gap-2">
        <Badge caps variant="solid">
          {props.holidayName}
        </Badge>
        {props.status}
      </div>
      <h3 className="head mt-3 text-xl">{props.title}</h3>
      <p className="mt-1.5 mb-3 text-second">{props.text}</p>
      {props.children}
    </Card>
  );
}

export function HolidayLinks({ links }: { links: HolidayLink[] }) {
  return (
    <ul className="rows -mb-2">
      {links.map(({ Icon, title, detail, path, isDone }) => (
        <li key={path}>
          <Link className="row" to={path}>
            <Tile size="sm" soft={!isDone} tone={isDone ? 'var(--hue-emerald)' : undefined}>
              {isDone ? <Check role="img" aria-label="Erledigt" /> : <Icon aria-hidden="true" />}
            </Tile>
            <span className="grow">
              <b>{title}</b>
              <small>{detail}</small>
            </span>
            <ChevronRight className="shrink-0 text-muted" aria-hidden="true" />
          </Link>
        </li>
      ))}
    </ul>
  );
}
