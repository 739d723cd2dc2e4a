import { Check, MapPin } from 'lucide-react';
import type { Subject } from '#/data/model/records.ts';
import { NO_SUBJECT_COLOR } from '#/shell/entry/entryColors.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { classNames } from '#/shell/kit/classNames.ts';
import { SubjectIcon } from '#/shell/kit/SubjectIcon.tsx';

const CANCELLED_COLOR = '#94a3b8';

interface LessonTileProps {
  subject?: Subject;
  /** HH:MM */
  start?: string;
  end?: string;
  room?: string;
  /** Makes it a choice, with a check mark on the right. */
  picked?: boolean;
  onClick?: () => void;
  /** Shown in place of a missing subject icon or a missing time. */
  fallback?: string;
  cancelled?: boolean;
  badge?: string;
}

export function LessonTile(props: LessonTileProps) {
  const { subject, start, end, room, picked, onClick, fallback, cancelled = false, badge } = props;
  const color = cancelled ? CANCELLED_COLOR : (subject?.color ?? NO_SUBJECT_COLOR);
  const isQuiet = picked === false || cancelled;
  const Tag = onClick ? 'button' : 'div';
  return (
    <Tag
      type={onClick && 'button'}
      onClick={onClick}
      aria-pressed={onClick && picked}
      className={classNames(
        'tone flex min-h-15 w-full items-center gap-3 rounded-md border py-2 pr-3.5 pl-2.5',
        isQuiet ? 'border-line bg-well' : 'border-tone-line bg-tone-soft',
      )}
      style={{ '--tone': color }}
    >
      <span className={classNames('tile', isQuiet && 'opacity-72')}>
        {subject ? <SubjectIcon subject={subject} className="" /> : fallback}
      </span>
      <span className="grow">
        <span className="title flex items-center gap-2">
          <span className={classNames('cut', cancelled && 'line-through')}>
            {subject?.name ?? 'Fach'}
          </span>
          {badge && <Badge tone="var(--hue-amber)">{badge}</Badge>}
        </span>
        <span className="meta num">
          {start && end ? `${start} – ${end}` : fallback}
          {room && (
            <>
              {' · '}
              <MapPin className="size-3 align-[-1px]" aria-hidden="true" /> {room}
            </>
          )}
        </span>
      </span>
      {picked !== undefined && (
        <span className={classNames('tick', picked && 'bg-tone text-white')}>
          {picked && <Check />}
        </span>
      )}
    </Tag>
  );
}
