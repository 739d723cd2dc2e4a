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
  start: string;
  end: string;
  room?: string;
  /** Set where the tile can be picked; true shows a check mark on the right. */
  picked?: boolean;
  onClick: () => void;
  /** Shown in place of the icon of a missing subject. */
  fallback?: string;
  cancelled?: boolean;
  badge?: string;
}

export function LessonTile(props: LessonTileProps) {
  const { subject, start, end, room, picked, onClick, fallback, cancelled = false, badge } = props;
  const color = cancelled ? CANCELLED_COLOR : (subject?.color ?? NO_SUBJECT_COLOR);
  const isQuiet = picked === false || cancelled;
  return (
    <button
      type="button"
      onClick={onClick}
      aria-pressed={picked}
      className={classNames(
        'tone flex min-h-[60px] w-full items-center gap-[12px] rounded-md border p-[8px_14px_8px_10px]',
        isQuiet ? 'border-line bg-well' : 'border-tone-line bg-tone-soft',
      )}
      style={{ '--tone': color }}
    >
      <span className={classNames('tile', isQuiet && 'opacity-72')}>
        {subject ? <SubjectIcon subject={subject} className="" /> : fallback}
      </span>
      <span className="grow">
        <span className="title flex items-center gap-[8px]">
          <span className={classNames('cut', cancelled && 'line-through')}>
            {subject?.name ?? 'Fach'}
          </span>
          {badge && <Badge tone="var(--hue-amber)">{badge}</Badge>}
        </span>
        <span className="meta num">
          {`${start} – ${end}`}
          {room && (
            <>
              {' · '}
              <MapPin className="size-[12px] align-[-1px]" aria-hidden="true" /> {room}
            </>
          )}
        </span>
      </span>
      {picked !== undefined && (
        <span className={classNames('tick', picked && 'bg-tone text-white')}>
          {picked && <Check />}
        </span>
      )}
    </button>
  );
}
