/*
 * Draws one day of the week view as a column: a header, the lessons on a time scale, the entries
 * that fit no lesson, and a button that opens the day. `matchItemsToLessons` splits the day's
 * entries between the lesson blocks and the area below them. The time scale and the room for
 * leftovers come from the parent, which keeps neighbouring columns aligned. The `data-daydrop`
 * attribute carries the day's timestamp, by which a dropped task finds its new date.
 */
import './week.css';
import { TreePalm } from 'lucide-react';
import { memo } from 'react';
import { WEEKDAY_SHORT } from '#/data/base/dates.ts';
import type { Lesson } from '#/data/model/records.ts';
import { absenceKindCounts } from '#/data/model/schoolConstants.ts';
import { classNames } from '#/shell/kit/classNames.ts';
import { Spoken } from '#/shell/kit/Spoken.tsx';
import { sideBySide } from '#/timetable/editor/weekGrid.ts';
import { AbsenceDot } from '../days/AbsenceDot.tsx';
import { itemKey, matchItemsToLessons } from '../days/dayItems.ts';
import { ItemChip } from '../days/ItemChip.tsx';
import type { PlanActions, PlanDay } from '../days/plan.ts';
import { longDayText } from '../days/sheetContents.ts';
import { LessonBlock } from './LessonBlock.tsx';
import { lessonRange } from './weeks.ts';

interface WeekDayColumnProps extends PlanDay {
  actions: PlanActions;
  /** True while a dragged task is over the day. */
  isHover: boolean;
  /**
   * Both ends of the scale are minutes after midnight. The end has to be later than the start,
   * since `placeOf` divides by their difference.
   */
  weekStartMin: number;
  weekEndMin: number;
  /**
   * The most entries that a day of this week has below its lessons. All days reserve the room for
   * them, so that their time scales match.
   */
  maxLeftovers: number;
}

export const WeekDayColumn = memo(function WeekDayColumn(props: WeekDayColumnProps) {
  const { day, isToday, isHover, dayOff, dayLessons, absences, subjById, actions } = props;
  // `WeekGrid` makes the same call with the same two arguments to find `maxLeftovers`. Change both
  // together, or the reserved room no longer fits the entries shown here.
  const matches = matchItemsToLessons(dayLessons, props.items);
  // The first absence of a kind that counts marks the day; absences of other kinds leave the
  // column unmarked.
  const missed = absences.find(({ kind }) => absenceKindCounts(kind));
  const date = new Date(day);

  // The area for leftovers depends on the week's maximum, not on this day's entries, so a day
  // without any still gets an empty one. From two entries on it has a fixed height, except on a
  // day off, which uses a class of its own.
  return (
    <section
      className={classNames('week-day', missed && 'week-day-absent', isHover && 'week-day-hovered')}
      data-daydrop={day}
      aria-label={longDayText(day)}
      aria-current={isToday ? 'date' : undefined}
    >
      <header>
        {isToday && <i className="dot" />}
        <b>{WEEKDAY_SHORT[date.getDay()]}</b>
        {missed && <AbsenceDot absence={missed} isWide />}
        <span>{date.getDate()}.</span>
      </header>
      <div className="week-day-lessons">
        {dayOff && (
          <p className="week-holidays tone">
            <TreePalm aria-hidden="true" />
            <span className="line-clamp-2 font-semibold text-sm">{dayOff}</span>
          </p>
        )}
        {sideBySide(dayLessons).map(({ slot: lesson, ...lanes }) => (
          <LessonBlock
            key={lesson.id}
            lesson={lesson}
            day={day}
            subject={subjById.get(lesson.subjectId)}
            place={{ ...placeOf(lesson, props), ...widthOf(lanes) }}
            item={matches.matchedForLesson.get(lesson.id)}
            openTasks={matches.openTasksForLesson.get(lesson.id) ?? 0}
            actions={actions}
          />
        ))}
      </div>
      {props.maxLeftovers > 0 && (
        <div
          className={classNames(
            'week-day-leftovers',
            dayOff ? 'week-day-off' : props.maxLeftovers > 1 && 'h-[84px]',
          )}
        >
          {matches.leftover.length > 0 && (
            <div>
              <span className="caps week-day-caption">ALLGEMEIN</span>
              {matches.leftover.map((item) => (
                <ItemChip
                  key={itemKey(item)}
                  item={item}
                  subject={subjById.get(item.subjectId)}
                  onOpen={actions.onOpenDeadline}
                />
              ))}
            </div>
          )}
        </div>
      )}
      <button type="button" className="week-day-open" onClick={() => actions.onOpenDay(day)}>
        <span className="cut" title="Tageszusammenfassung öffnen">
          <Spoken name={`Tagesübersicht ${longDayText(day)}`}>
            {isHover ? 'Ablegen' : 'Tagesübersicht'}
          </Spoken>
        </span>
      </button>
    </section>
  );
});

/**
 * On a scale from 480 to 780, a lesson from 08:45 to 09:30 starts 45 of 300 minutes down and lasts
 * 45, so top and height are both 15%. The pixels taken off leave a gap of 2px above and below the
 * block.
 */
function placeOf(lesson: Lesson, { weekStartMin, weekEndMin }: WeekDayColumnProps) {
  const { start, end } = lessonRange(lesson);
  const percent = (minutes: number) => (100 * minutes) / (weekEndMin - weekStartMin);
  return {
    top: `calc(${percent(start - weekStartMin)}% + 2px)`,
    height: `calc(${percent(end - start)}% - 4px)`,
  };
}

/**
 * Lanes count from 0. The second of two overlapping lessons gets left 50% and a width of 50% less
 * 2px; a lesson alone in its time gets the full width without a gap.
 */
function widthOf({ lane, laneCount }: { lane: number; laneCount: number }) {
  const gap = laneCount > 1 ? 2 : 0;
  return { left: `${(100 * lane) / laneCount}%`, width: `calc(${100 / laneCount}% - ${gap}px)` };
}
