import { CalendarClock } from 'lucide-react';
import { Fragment, type ReactNode, type Ref, useLayoutEffect, useRef } from 'react';
import type { Grade } from '#/data/records.ts';
import type { GradingConfig } from '#/data/settings.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { classNames } from '#/shell/kit/classNames.ts';
import { EmptyState } from '#/shell/kit/EmptyState.tsx';
import { GradeChip } from '#/shell/kit/GradeChip.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { daysSinceText, daysUntilText } from '../dayTexts.ts';
import { gradeKindLabel } from '../gradeKinds.ts';
import type { TimelineItem, TimelineMonth } from './examsTimeline.ts';

/** From then on a test calls for attention. */
const SOON_DAYS = 7;
/** Where today stands in the list at first, as a share of its height. */
const TODAY_PLACE = 0.28;

export interface ExamsTimelineProps {
  months: TimelineMonth[];
  /** Local midnight. */
  today: number;
  config: GradingConfig;
  onOpenGrade: (grade: Grade) => void;
  /** Stands below the list. */
  children?: ReactNode;
}

/** The tests and grades of the school year, with today in view. */
export function ExamsTimeline(props: ExamsTimelineProps) {
  const { months, today, config, onOpenGrade, children } = props;
  const hasItems = months.length > 0;
  const { list, marker } = useTodayInView(hasItems);
  const next = months.flatMap(({ items }) => items).find(({ grade }) => grade.date >= today);

  return (
    <section className="card exams">
      <SectionHeader icon={<CalendarClock />} title="Prüfungen" />
      {hasItems ? (
        <div className="timeline" ref={list}>
          {months.map(({ label, items }) => (
            <section key={label} aria-label={label}>
              <TimelineMonthHeader label={label} />
              {items.map((item) => (
                <Fragment key={item.grade.id}>
                  {item === next && <TodayMarker ref={marker} />}
                  <TimelineRow item={item} config={config} onOpenGrade={onOpenGrade} />
                </Fragment>
              ))}
            </section>
          ))}
          {!next && <TodayMarker ref={marker} />}
        </div>
      ) : (
        <EmptyState
          compact
          icon={<CalendarClock />}
          title="Keine Prüfungen"
          description="Trag eine Note oder geplante Prüfung ein."
        />
      )}
      {children}
    </section>
  );
}

function TimelineMonthHeader({ label }: { label: string }) {
  return <h4 className="caps">{label}</h4>;
}

function TodayMarker({ ref }: { ref: Ref<HTMLDivElement> }) {
  return (
    <div className="today-marker" ref={ref}>
      <Badge>heute</Badge>
    </div>
  );
}

interface TimelineRowProps extends Pick<ExamsTimelineProps, 'config' | 'onOpenGrade'> {
  item: TimelineItem;
}

function TimelineRow({ item, config, onOpenGrade }: TimelineRowProps) {
  const { grade, subject } = item;
  return (
    <button
      type="button"
      className="exam-row tone"
      style={{ '--tone': subject.color }}
      onClick={() => onOpenGrade(grade)}
    >
      <TimelineStateDot state={item.state} />
      <span className="grow cut">
        <b>{subject.name}</b> <span className="small">· {gradeKindLabel(grade.kind, config)}</span>
      </span>
      {item.state === 'recent' ? (
        <GradeChip value={grade.value} system={subject.system} />
      ) : (
        <TimelineDays isMissing={item.state === 'awaiting'} days={item.days} />
      )}
    </button>
  );
}

/** A ring for a test to come, a dashed one while its grade is missing, a full dot for a grade. */
function TimelineStateDot({ state }: Pick<TimelineItem, 'state'>) {
  return <i className={`state-dot ${state}`} />;
}

function TimelineDays({ isMissing, days }: { isMissing: boolean; days: number }) {
  if (isMissing) {
    return (
      <span className="when own">
        <span className="vh">Note fehlt </span>
        {daysSinceText(-days)}
      </span>
    );
  }
  return (
    <span className={classNames('when', days <= SOON_DAYS && 'warn')}>{daysUntilText(days)}</span>
  );
}

/** Scrolls the list to today when it first shows something, and later to where it was left. */
function useTodayInView(hasItems: boolean) {
  const list = useRef<HTMLDivElement>(null);
  const marker = useRef<HTMLDivElement>(null);
  const scrolledTo = useRef<number | null>(null);

  useLayoutEffect(() => {
    const box = list.current;
    if (!hasItems || !box) return;
    const today = marker.current?.offsetTop ?? 0;
    box.scrollTop = scrolledTo.current ?? today - TODAY_PLACE * box.clientHeight;
    return () => {
      scrolledTo.current = box.scrollTop;
    };
  }, [hasItems]);

  return { list, marker };
}
