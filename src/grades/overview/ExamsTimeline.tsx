import { CalendarClock, Plus } from 'lucide-react';
import {
  Fragment,
  type KeyboardEvent,
  memo,
  type ReactNode,
  type Ref,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import type { Grade } from '#/data/model/records.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { classNames } from '#/shell/kit/classNames.ts';
import { EmptyState } from '#/shell/kit/EmptyState.tsx';
import { GradeChip } from '#/shell/kit/GradeChip.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { Spoken } from '#/shell/kit/Spoken.tsx';
import { daysSinceText, daysUntilText } from '../rules/dayTexts.ts';
import { testName } from '../rules/gradeKinds.ts';
import type { GradingSettings } from '../rules/gradingRules.ts';
import type { TimelineItem, TimelineMonth } from './examsTimeline.ts';

/** Tests that are at most this many days away are highlighted. */
const SOON_DAYS = 7;
/** Where today's marker is when the list first appears, as a share of the list's height. */
const TODAY_PLACE = 0.28;

interface TimelineListProps {
  months: TimelineMonth[];
  /** Local midnight. */
  today: number;
  config: GradingSettings;
  onOpenGrade: (grade: Grade) => void;
}

interface ExamsTimelineProps extends TimelineListProps {
  onAddGrade: () => void;
  /** Plans a test. */
  onAddTest: () => void;
  /** Shown below the list. */
  children?: ReactNode;
}

/** The tests and grades of the school year, with today in view. */
export function ExamsTimeline({ onAddGrade, onAddTest, children, ...list }: ExamsTimelineProps) {
  return (
    <section className="card flex max-h-[max(430px,27rem)] flex-col md:max-h-none">
      <SectionHeader
        icon={<CalendarClock />}
        title="Prüfungen"
        right={
          list.months.length > 0 && (
            <div className="flex flex-wrap gap-1.5">
              <Button size="sm" icon={<Plus aria-hidden="true" />} onClick={onAddTest}>
                <Spoken name="Prüfung erstellen">Prüfung</Spoken>
              </Button>
              <Button
                size="sm"
                variant="soft"
                icon={<Plus aria-hidden="true" />}
                onClick={onAddGrade}
              >
                <Spoken name="Note hinzufügen">Note</Spoken>
              </Button>
            </div>
          )
        }
      />
      {list.months.length > 0 ? (
        <TimelineList {...list} />
      ) : (
        <EmptyState
          compact
          icon={<CalendarClock />}
          title="Keine Prüfungen"
          description="Trag eine Note oder geplante Prüfung ein."
          action={
            <div className="flex flex-wrap justify-center gap-2">
              <Button variant="primary" onClick={onAddGrade}>
                Note hinzufügen
              </Button>
              <Button onClick={onAddTest}>Prüfung erstellen</Button>
            </div>
          }
        />
      )}
      {children}
    </section>
  );
}

const TimelineList = memo(function TimelineList(props: TimelineListProps) {
  const { months, today, config, onOpenGrade } = props;
  const { list, marker } = useTodayInView();
  const allItems = months.flatMap(({ items }) => items);
  const next = allItems.find(({ grade }) => grade.date >= today);
  const [focusedId, setFocusedId] = useState<string | null>(null);
  const tabStop = allItems.find(({ grade }) => grade.id === focusedId) ?? next ?? allItems.at(-1);

  return (
    <div className="exam-timeline" ref={list}>
      {months.map(({ label, start, items }) => (
        <div key={label}>
          {/* If the month of the next exam has not begun, today's marker is above that month. */}
          {items[0] === next && start > today && <TodayMarker ref={marker} />}
          <TimelineMonthHeader label={label} />
          {items.map((item) => (
            <Fragment key={item.grade.id}>
              {item === next && start <= today && <TodayMarker ref={marker} />}
              <TimelineRow
                {...item}
                isTabStop={item === tabStop}
                config={config}
                onOpenGrade={onOpenGrade}
                onFocus={setFocusedId}
              />
            </Fragment>
          ))}
        </div>
      ))}
      {!next && <TodayMarker ref={marker} />}
    </div>
  );
});

function TimelineMonthHeader({ label }: { label: string }) {
  return <h3 className="caps">{label}</h3>;
}

function TodayMarker({ ref }: { ref: Ref<HTMLDivElement> }) {
  return (
    <div className="today-marker" ref={ref}>
      <span className="badge bg-accent text-on-accent">heute</span>
    </div>
  );
}

type TimelineRowProps = TimelineItem &
  Pick<TimelineListProps, 'config' | 'onOpenGrade'> & {
    /** Only one row of the list can be reached with Tab; the arrow keys move to the others. */
    isTabStop: boolean;
    onFocus: (gradeId: string) => void;
  };

const TimelineRow = memo(function TimelineRow(props: TimelineRowProps) {
  const { grade, subject, isTabStop, config, onOpenGrade, onFocus } = props;
  const kind = testName(grade, config);
  return (
    <button
      type="button"
      className="exam-row tone"
      // The text of a row that is out of view is not rendered, and would give the row no name.
      aria-label={`${subject.name} · ${kind}, ${stateText(props)}`}
      style={{ '--tone': subject.color }}
      tabIndex={isTabStop ? 0 : -1}
      onClick={() => onOpenGrade(grade)}
      onFocus={() => onFocus(grade.id)}
      onKeyDown={focusNeighbour}
    >
      <TimelineStateDot state={props.state} />
      {/* A long word moves the days below it, instead of running under them. */}
      <span className="min-w-min grow basis-28">
        <b>{subject.name}</b> <span className="small">· {kind}</span>
      </span>
      {props.state === 'recent' ? (
        <GradeChip value={grade.value} system={subject.system} />
      ) : (
        <TimelineDays {...props} />
      )}
    </button>
  );
});

function focusNeighbour(event: KeyboardEvent<HTMLButtonElement>): void {
  const step = { ArrowUp: -1, ArrowDown: 1 }[event.key];
  if (!step) return;
  event.preventDefault();
  const row = event.currentTarget;
  const rows = [...(row.closest('.exam-timeline')?.querySelectorAll('button') ?? [])];
  rows[rows.indexOf(row) + step]?.focus();
}

function TimelineStateDot({ state }: Pick<TimelineItem, 'state'>) {
  return <i className="state-dot" data-state={state} />;
}

function TimelineDays({ state, days }: Exclude<TimelineItem, { state: 'recent' }>) {
  const color = state === 'awaiting' ? 'text-tone-text' : days <= SOON_DAYS && 'warn';
  return (
    <span className={classNames('small whitespace-nowrap font-semibold', color)}>
      {state === 'awaiting' ? daysSinceText(-days) : daysUntilText(days)}
    </span>
  );
}

function stateText(item: TimelineItem): string {
  switch (item.state) {
    case 'recent':
      return String(Math.round(item.grade.value));
    case 'awaiting':
      return `Note fehlt ${daysSinceText(-item.days)}`;
    case 'upcoming':
      return daysUntilText(item.days);
  }
}

/** Scrolls to today at first, and to the last position when the page is shown again. */
function useTodayInView() {
  const list = useRef<HTMLDivElement>(null);
  const marker = useRef<HTMLDivElement>(null);
  const scrolledTo = useRef<number | null>(null);

  // Despite `[]`, this runs each time the page is shown: when a page is hidden, its effects end, but
  // its refs are kept.
  useLayoutEffect(() => {
    const box = list.current;
    if (!box) return;
    const today = marker.current?.offsetTop ?? 0;
    box.scrollTop = scrolledTo.current ?? today - TODAY_PLACE * box.clientHeight;
    return () => {
      scrolledTo.current = box.scrollTop;
    };
  }, []);

  return { list, marker };
}
