/*
 * Lays out the five school days of one week and works out what their columns must share: the time
 * range and the room for entries below the lessons. A holiday week without entries is replaced by
 * a banner. Until the pupil has a lesson, a card that offers to create the timetable lies over the
 * columns.
 */
import './week.css';
import { CalendarPlus, TreePalm } from 'lucide-react';
import { memo } from 'react';
import { holidayWeekOf } from '#/data/calendar/dayResolution.ts';
import type { Holiday } from '#/data/model/records.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { EmptyState } from '#/shell/kit/EmptyState.tsx';
import { matchItemsToLessons } from '../days/dayItems.ts';
import { type PlanViewProps, planDays } from '../days/plan.ts';
import { CreateTimetableLink, useHasTimetable } from './CreateTimetableLink.tsx';
import { WeekDayColumn } from './WeekDayColumn.tsx';
import { holidayEndText, weekTimeRange } from './weeks.ts';

interface WeekGridProps extends PlanViewProps {
  monday: number;
  /**
   * Compared with each day's timestamp to highlight one column. Null highlights none.
   */
  dragHoverTs: number | null;
}

/** Monday to Friday on one time scale, or one banner for a week without anything but holidays. */
export const WeekGrid = memo(function WeekGrid(props: WeekGridProps) {
  const { plan, actions, monday, dragHoverTs } = props;
  const days = planDays(plan, monday, 5);
  // Stays above the early return, because React needs the same hooks in the same order on every
  // render.
  const hasTimetable = useHasTimetable();
  const holiday = holidayWeekOf(plan.holidays, new Date(monday));
  // A single entry on one of the days is enough to keep the grid, since the banner has no place to
  // show it.
  if (holiday && days.every(({ items }) => items.length === 0)) {
    return <HolidayWeekBanner holiday={holiday} holidays={plan.holidays} />;
  }

  // Without lessons the range is 08:00 to 13:00, and otherwise at least 225 minutes, so the
  // columns never divide by zero.
  const range = weekTimeRange(days.flatMap(({ plannedLessons }) => plannedLessons));
  // If the days have 0, 2, 1, 0 and 0 leftover entries, all five columns reserve room for 2.
  const maxLeftovers = Math.max(
    ...days.map(({ dayLessons, items }) => matchItemsToLessons(dayLessons, items).leftover.length),
  );

  return (
    <div className="relative grid h-full grid-cols-5 grid-rows-[minmax(0,1fr)] gap-[8px]">
      {days.map((day) => (
        <WeekDayColumn
          key={day.day}
          {...day}
          actions={actions}
          isHover={day.day === dragHoverTs}
          weekStartMin={range.start}
          weekEndMin={range.end}
          maxLeftovers={maxLeftovers}
        />
      ))}
      {!hasTimetable && (
        // Covers the empty days, but lets taps through to them.
        <div className="pointer-events-none absolute inset-0 grid place-items-center">
          <EmptyState
            compact
            className="card pointer-events-auto bg-sheet shadow-float"
            icon={<CalendarPlus />}
            title="Noch kein Stundenplan"
            description="Mit deinen Stunden siehst du hier die ganze Woche auf einen Blick."
            action={<CreateTimetableLink className="btn primary" />}
          />
        </div>
      )}
    </div>
  );
});

/**
 * Needs the full list of holidays as well, because another one that follows directly can move the
 * first school day further away.
 */
function HolidayWeekBanner({ holiday, holidays }: { holiday: Holiday; holidays: Holiday[] }) {
  return (
    <div className="week-holidays tone">
      <TreePalm className="size-12" aria-hidden="true" />
      <h2 className="head text-2xl">{holiday.name}</h2>
      <p className="mb-2 text-second">Diese Woche kein Unterricht</p>
      <Badge>{holidayEndText(holiday, holidays)}</Badge>
      <CreateTimetableLink className="btn primary mt-4" />
    </div>
  );
}
