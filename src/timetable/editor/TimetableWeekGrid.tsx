import './weekGrid.css';
import { Clock, MapPin, Pencil } from 'lucide-react';
import type { MouseEvent, ReactNode } from 'react';
import { WEEKDAY_NAMES, WEEKDAY_SHORT } from '#/data/base/dates.ts';
import { countOf } from '#/data/base/german.ts';
import { lessonCount } from '#/data/calendar/lessonCount.ts';
import { useAppStore } from '#/data/store/store.ts';
import { SubjectIcon } from '#/shell/kit/SubjectIcon.tsx';
import { SubjectName } from '#/shell/kit/SubjectName.tsx';
import { useSlidingThumb } from '#/shell/kit/useSlidingThumb.ts';
import {
  compareSlots,
  type LessonSlot,
  minutesToClock,
  SCHOOL_WEEKDAYS,
  singleLessonMinutes,
} from './lessonTimes.ts';
import { useDayScroller } from './useDayScroller.ts';
import {
  defaultReviewWeekday,
  gridPercent,
  sideBySide,
  slotAfter,
  slotAtDepth,
  tilePlace,
  WEEK_GRID_HOURS,
  type WeekGridEntry,
} from './weekGrid.ts';

interface TimetableWeekGridProps {
  entries: WeekGridEntry[];
  onEntryClick: (entry: WeekGridEntry) => void;
  /** Receives the slot that a tap on free space proposes. */
  onEmptyClick: (slot: LessonSlot) => void;
  /** Shown above the days on phones. */
  mobileToolbar?: ReactNode;
  /** Reduces the height of the grid, for checking a timetable before it is saved. */
  compact?: boolean;
}

/** Monday to Friday side by side; on phones one day at a time. */
export function TimetableWeekGrid(props: TimetableWeekGridProps) {
  const { entries, mobileToolbar, compact = false } = props;
  const defaultDay = defaultReviewWeekday();
  const { scroller, activeDay, showDay } = useDayScroller(defaultDay);

  return (
    <div className="week-grid" data-compact={compact || undefined}>
      <div
        className={compact ? 'week-grid-frame' : 'week-grid-frame card md:pt-1 md:pr-2.5 md:pb-3'}
      >
        {mobileToolbar && <div className="border-line border-b md:hidden">{mobileToolbar}</div>}
        <div className="flex">
          <HourRail />
          <div className="week-grid-days" ref={scroller} data-swipe-row="">
            {SCHOOL_WEEKDAYS.map((weekday) => (
              <DayColumn
                {...props}
                key={weekday}
                weekday={weekday}
                isDefault={weekday === defaultDay}
                week={entries}
                entries={entries.filter((entry) => entry.weekday === weekday).sort(compareSlots)}
              />
            ))}
          </div>
        </div>
      </div>
      <DayPicker activeDay={activeDay} defaultDay={defaultDay} onPick={showDay} />
    </div>
  );
}

function HourRail() {
  return (
    <div className="week-grid-hours num" aria-hidden="true">
      {WEEK_GRID_HOURS.map((hour) => (
        <span key={hour} style={{ top: `${gridPercent(hour * 60)}%` }}>
          {minutesToClock(hour * 60).slice(0, 2)}
          <span className="max-md:hidden">:00</span>
        </span>
      ))}
    </div>
  );
}

interface DayColumnProps extends TimetableWeekGridProps {
  weekday: number;
  isDefault: boolean;
  /** The entries of all days. */
  week: WeekGridEntry[];
}

function DayColumn(props: DayColumnProps) {
  const { weekday, isDefault, entries, week, onEntryClick, onEmptyClick } = props;
  const name = WEEKDAY_NAMES[weekday];
  const count = lessonCount(entries);
  const country = useAppStore((state) => state.settings?.region.country);

  function proposeLesson(event: MouseEvent<HTMLElement>) {
    const { top, height } = event.currentTarget.getBoundingClientRect();
    const minutes = singleLessonMinutes(week, country);
    const isByKeyboard = event.detail === 0;
    if (isByKeyboard) onEmptyClick(slotAfter(weekday, week, minutes));
    else onEmptyClick(slotAtDepth(weekday, (event.clientY - top) / height, week, minutes));
  }

  return (
    <fieldset className="week-grid-day" aria-label={name} data-default={isDefault || undefined}>
      <div className="week-grid-head">
        <b>{name}</b>
        <span className="week-grid-count-long num">{countOf(count, 'Stunde', 'Stunden')}</span>
        <span className="week-grid-count-short num">{count} Std.</span>
      </div>
      <div className="week-grid-column">
        <button
          type="button"
          className="absolute inset-0 rounded-[inherit] -outline-offset-3"
          aria-label={`Stunde am ${name} hinzufügen`}
          onClick={proposeLesson}
        />
        {sideBySide(entries).map(({ slot: entry, lane, laneCount }) => (
          <GridTile
            key={entry.id}
            entry={entry}
            lane={lane}
            laneCount={laneCount}
            onClick={() => onEntryClick(entry)}
          />
        ))}
      </div>
    </fieldset>
  );
}

interface GridTileProps {
  entry: WeekGridEntry;
  lane: number;
  laneCount: number;
  onClick: () => void;
}

function GridTile({ entry, lane, laneCount, onClick }: GridTileProps) {
  const { title, start, end, room } = entry;
  const { topPercent, heightPercent, isCompact } = tilePlace(entry);
  return (
    <button
      type="button"
      className="week-grid-lesson tone"
      data-compact={isCompact || undefined}
      data-shared={laneCount > 1 || undefined}
      style={{
        '--tone': entry.color,
        '--lane': lane,
        '--lanes': laneCount,
        top: `${topPercent}%`,
        height: `${heightPercent}%`,
      }}
      aria-label={`${title}, ${start} – ${end}`}
      onClick={onClick}
    >
      {!isCompact && (
        <span className="week-grid-fact num">
          <Clock aria-hidden="true" />
          {start} – {end}
        </span>
      )}
      <span className="week-grid-title">
        <SubjectIcon subject={entry.subject ?? { name: title }} className="" />
        <b className="grow">
          <SubjectName oneLine subject={entry.subject ?? { name: title }} />
        </b>
      </span>
      {!isCompact && room && (
        <span className="week-grid-fact max-md:hidden">
          <MapPin aria-hidden="true" />
          <span className="cut">{room}</span>
        </span>
      )}
      <i className="week-grid-pencil">
        <Pencil aria-hidden="true" />
      </i>
    </button>
  );
}

interface DayPickerProps {
  activeDay: number;
  defaultDay: number;
  onPick: (weekday: number) => void;
}

function DayPicker({ activeDay, defaultDay, onPick }: DayPickerProps) {
  const { track, thumb } = useSlidingThumb<HTMLFieldSetElement>();
  return (
    <fieldset className="week-grid-picker" aria-label="Tag" ref={track}>
      <span ref={thumb} hidden />
      {SCHOOL_WEEKDAYS.map((weekday) => (
        <button
          key={weekday}
          type="button"
          aria-pressed={weekday === activeDay}
          data-selected={weekday === activeDay ? '' : undefined}
          onClick={() => onPick(weekday)}
        >
          {WEEKDAY_SHORT[weekday]}
          {weekday === defaultDay && <i />}
        </button>
      ))}
    </fieldset>
  );
}
