import '../days/days.css';
import './month.css';
import { CalendarDays, Check, GraduationCap, TreePalm } from 'lucide-react';
import { memo } from 'react';
import { addDays, monthNumber, WEEKDAY_SHORT } from '#/data/base/dates.ts';
import { classNames } from '#/shell/kit/classNames.ts';
import { type PlanViewProps, planDays } from '../days/plan.ts';
import { nearestValue, snapIndex } from '../days/snapPager.ts';
import { useScrollSettle } from '../days/useScrollSettle.ts';
import { MonthDay } from './MonthDay.tsx';
import {
  type MonthKey,
  monthFirstWeekStart,
  monthHolidayText,
  monthWeekOffsets,
} from './months.ts';

const MONTH_ROWS_PER_VIEW = 6;
/** How many months are rendered before and after the shown one. */
const MONTH_PAGER_RADIUS = 1;
const WEEKDAYS = [...WEEKDAY_SHORT.slice(1), WEEKDAY_SHORT[0]];

interface MonthGridProps extends PlanViewProps {
  month: MonthKey;
  onMonthChange: (month: MonthKey) => void;
  /** Shows the entries as chips instead of dots. */
  isWide: boolean;
  /** The day under a dragged task. */
  dragHoverTs?: number | null;
}

/** One strip of weeks that snaps where a month begins. */
export const MonthGrid = memo(function MonthGrid(props: MonthGridProps) {
  const { plan, actions, month, onMonthChange, isWide, dragHoverTs = null } = props;
  const offsets = monthWeekOffsets(month, MONTH_PAGER_RADIUS);
  const container = useScrollSettle({
    shown: month,
    home: ({ clientHeight }) => (-offsets[0] * clientHeight) / MONTH_ROWS_PER_VIEW,
    onSettle: ({ scrollTop, clientHeight }, home) => {
      const row = snapIndex(scrollTop, home, clientHeight / MONTH_ROWS_PER_VIEW);
      const months = offsets.indexOf(nearestValue(offsets, row)) - MONTH_PAGER_RADIUS;
      if (months !== 0) onMonthChange(month + months);
    },
  });
  const rowCount = offsets[offsets.length - 1] - offsets[0] + MONTH_ROWS_PER_VIEW;
  const rows = Array.from({ length: rowCount }, (_, index) => offsets[0] + index);
  const mondayOf = (row: number) => addDays(monthFirstWeekStart(month), 7 * row).getTime();
  const holidayText = monthHolidayText(month, plan.holidays);

  return (
    <section className="card plan-card">
      <MonthHeader isWide={isWide} />
      <div ref={container} className="plan-pager">
        {rows.map((row) => {
          const monday = mondayOf(row);
          const hasHover = dragHoverTs && monday <= dragHoverTs && dragHoverTs < mondayOf(row + 1);
          return (
            <div
              key={monday}
              className={classNames('month-week', offsets.includes(row) && 'snap-start')}
              inert={row < 0 || row >= MONTH_ROWS_PER_VIEW}
            >
              <MonthWeekRow
                plan={plan}
                actions={actions}
                monday={monday}
                month={month}
                isWide={isWide}
                dragHoverTs={hasHover ? dragHoverTs : null}
              />
            </div>
          );
        })}
      </div>
      {holidayText && (
        <p className="month-holiday tone">
          <TreePalm aria-hidden="true" />
          <span className="cut">{holidayText}</span>
        </p>
      )}
    </section>
  );
});

function MonthHeader({ isWide }: Pick<MonthGridProps, 'isWide'>) {
  return (
    <>
      <header>
        <CalendarDays aria-hidden="true" />
        <span className="cut grow">Prüfungen & Abgaben</span>
        {/* Explains the icons of the chips or, without room for chips, the dots. */}
        <span className="small flex items-center gap-1.5 font-normal">
          {isWide ? (
            <GraduationCap className="size-3.5" aria-hidden="true" />
          ) : (
            <i className="dot tone ring-2 ring-tone-line" />
          )}
          Prüfung <span>·</span>{' '}
          {isWide ? (
            <Check className="size-3.5" aria-hidden="true" />
          ) : (
            <i className="dot tone opacity-45" />
          )}
          HA
        </span>
      </header>
      <div className="month-weekdays" aria-hidden="true">
        {WEEKDAYS.map((weekday) => (
          <span key={weekday}>{weekday}</span>
        ))}
      </div>
    </>
  );
}

interface MonthWeekRowProps extends Omit<MonthGridProps, 'onMonthChange'> {
  monday: number;
}

const MonthWeekRow = memo(function MonthWeekRow(props: MonthWeekRowProps) {
  const { plan, actions, monday, month, isWide, dragHoverTs } = props;
  return planDays(plan, monday, 7).map((day) => (
    <MonthDay
      key={day.day}
      {...day}
      actions={actions}
      isWide={isWide}
      isInMonth={monthNumber(day.day) === month}
      isHover={day.day === dragHoverTs}
    />
  ));
});
