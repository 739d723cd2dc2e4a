import './weekTable.css';
import { Coffee, TreePalm } from 'lucide-react';
import type { CSSProperties } from 'react';
import { WEEKDAY_SHORT } from '#/data/base/dates.ts';
import { holidayWeekOf } from '#/data/calendar/dayResolution.ts';
import { isCancelledLesson, type OverlaidLesson } from '#/data/calendar/dayTimeline.ts';
import type { Subject } from '#/data/model/records.ts';
import { NO_SUBJECT_COLOR } from '#/shell/entry/entryColors.ts';
import { classNames } from '#/shell/kit/classNames.ts';
import { Spoken } from '#/shell/kit/Spoken.tsx';
import { SubjectIcon } from '#/shell/kit/SubjectIcon.tsx';
import { SubjectName } from '#/shell/kit/SubjectName.tsx';
import { sideBySide } from '#/timetable/editor/weekGrid.ts';
import { type PlanActions, type PlanDay, type PlanViewProps, planDays } from '../days/plan.ts';
import { longDayText } from '../days/sheetContents.ts';
import { useLessonPress } from '../days/useLessonPress.ts';
import { CreateTimetableLink } from '../week/CreateTimetableLink.tsx';
import { shortTime } from './agendaDays.ts';

/** The grid's first row and first column contain the headings. */
const FIRST_LINE = 2;

interface WeekTableProps extends PlanViewProps {
  monday: number;
  /** Closes the sheet around the table. */
  onLeave: () => void;
}

/** The timetable of one week, small enough for a phone: one row for each start time. */
export function WeekTable({ plan, actions, monday, onLeave }: WeekTableProps) {
  const days = planDays(plan, monday, 5);
  const starts = days.flatMap(({ dayLessons }) => dayLessons.map(({ start }) => start));
  const times = [...new Set(starts)].sort();

  return (
    <div className="-mx-[8px] grid grid-cols-[minmax(34px,max-content)_repeat(5,minmax(0,1fr))] gap-[3px] text-2xs/normal">
      {times.map((time, row) => (
        <span
          key={time}
          className="num col-start-1 pt-[4px] pr-[2px] text-right text-muted"
          style={{ gridRow: row + FIRST_LINE }}
        >
          {shortTime(time)}
        </span>
      ))}
      {days.map((day, index) => (
        <DayColumn
          key={day.day}
          {...day}
          column={index + FIRST_LINE}
          times={times}
          actions={actions}
        />
      ))}
      {times.length === 0 && (
        <p className="well small col-span-full row-start-2 mt-2 grid justify-items-center gap-2 py-10">
          <Coffee aria-hidden="true" />
          {holidayWeekOf(plan.holidays, new Date(monday))?.name ??
            'Kein Unterricht in dieser Woche'}
          <CreateTimetableLink onClick={onLeave} />
        </p>
      )}
    </div>
  );
}

function DayColumn(props: PlanDay & { column: number; times: string[]; actions: PlanActions }) {
  const { day, isToday, dayOff, dayLessons, subjById, column, times, actions } = props;
  const date = new Date(day);
  const areaOf = ({ start, end }: OverlaidLesson) => {
    const span = times.filter((time) => start <= time && time < end).length || 1;
    return { gridColumn: column, gridRow: `${times.indexOf(start) + FIRST_LINE} / span ${span}` };
  };

  return (
    <>
      <button
        type="button"
        className="week-table-day"
        style={{ gridColumn: column }}
        aria-current={isToday ? 'date' : undefined}
        onClick={() => actions.onOpenDay(day)}
      >
        <Spoken name={`Tagesübersicht ${longDayText(day)}`}>
          <b>{WEEKDAY_SHORT[date.getDay()]}</b>
          {date.getDate()}.
        </Spoken>
      </button>
      {dayOff && times.length > 0 && (
        <p
          className="week-table-cell tone justify-center [--tone:var(--hue-amber)]"
          style={{ gridColumn: column, gridRow: `${FIRST_LINE} / span ${times.length}` }}
        >
          <TreePalm aria-hidden="true" />
          <span className="w-auto [writing-mode:vertical-rl]">{dayOff}</span>
        </p>
      )}
      {sideBySide(dayLessons).map(({ slot: lesson, lane, laneCount }) => (
        <WeekTableLesson
          key={lesson.id}
          lesson={lesson}
          day={day}
          subject={subjById.get(lesson.subjectId)}
          area={{ ...areaOf(lesson), '--lane': lane, '--lanes': laneCount }}
          actions={actions}
        />
      ))}
    </>
  );
}

interface WeekTableLessonProps {
  lesson: OverlaidLesson;
  day: number;
  subject: Subject | undefined;
  area: CSSProperties;
  actions: PlanActions;
}

function WeekTableLesson(props: WeekTableLessonProps) {
  const { lesson, day, subject, area, actions } = props;
  const press = useLessonPress(lesson, day, actions);
  const name = subject?.name ?? 'Unterricht';
  return (
    <button
      type="button"
      className={classNames(
        'week-table-cell week-table-lesson tone',
        isCancelledLesson(lesson) && 'week-table-cancelled',
      )}
      style={{ ...area, '--tone': subject?.color ?? NO_SUBJECT_COLOR }}
      aria-label={`${name}, ${lesson.start} bis ${lesson.end}`}
      {...press}
    >
      {subject && <SubjectIcon subject={subject} className="" />}
      {subject ? <SubjectName subject={subject} /> : <span>{name}</span>}
    </button>
  );
}
