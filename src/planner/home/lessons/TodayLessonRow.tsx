import '../home.css';
import { formatClockMinutes } from '#/data/base/dates.ts';
import {
  isCancelledLesson,
  lessonChangeCaption,
  lessonChangeLabel,
} from '#/data/calendar/dayTimeline.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { classNames } from '#/shell/kit/classNames.ts';
import { SubjectTile } from '#/shell/kit/Tile.tsx';
import { useLongPress } from '#/shell/touch/useLongPress.ts';
import type { TimedLesson } from './lessonsAhead.ts';

interface TodayLessonRowProps {
  slot: TimedLesson;
  hasHomework: boolean;
  hasNewGrade: boolean;
  onOpen: () => void;
  onEdit: () => void;
}

export function TodayLessonRow(props: TodayLessonRowProps) {
  const { slot, hasHomework, onOpen, onEdit } = props;
  const { lesson, subject } = slot;
  const isCancelled = isCancelledLesson(lesson);
  const secondLine = !isCancelled && secondLineOf(slot);
  return (
    <button
      type="button"
      className={classNames('home-lesson tone', hasHomework && 'home-lesson-homework')}
      style={{ '--tone': subject.color }}
      {...useLongPress(onEdit, onOpen)}
    >
      <time className={classNames('num', isCancelled && 'text-muted')}>
        {formatClockMinutes(slot.start)}
      </time>
      <span className="@max-[19rem]/page-column:hidden">
        <SubjectTile subject={subject} size="sm" off={isCancelled} />
      </span>
      <span className="grow basis-16">
        <span className={classNames('title', isCancelled && 'font-medium text-muted line-through')}>
          {subject.name}
        </span>
        {secondLine && <span className="meta">{secondLine}</span>}
      </span>
      <LessonBadge {...props} />
    </button>
  );
}

function secondLineOf({ lesson, subject }: TimedLesson): string {
  const room = lesson.room || subject.room;
  return lessonChangeCaption(lesson) ?? [room, subject.teacher].filter(Boolean).join(' · ');
}

function LessonBadge({ slot: { lesson }, hasHomework, hasNewGrade }: TodayLessonRowProps) {
  const change = lessonChangeLabel(lesson);
  if (change) {
    return (
      <Badge caps tone="var(--hue-amber)" variant={isCancelledLesson(lesson) ? 'plain' : 'soft'}>
        {change.label}
      </Badge>
    );
  }
  if (hasHomework) return <Badge>HA offen</Badge>;
  return hasNewGrade && <Badge variant="plain">neue Note</Badge>;
}
