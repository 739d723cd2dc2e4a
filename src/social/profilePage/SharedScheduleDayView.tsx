/*
 * Shows a shared timetable as tabs of weekdays with the lessons of the chosen day. The outer
 * component sorts out the cases without a usable plan: still loading, failed, from an old school
 * year, or empty. Only then does it mount the tabs, which hold the selected day and find the
 * lesson that is running. Time comes from a clock hook, so the remaining minutes move on without
 * the caller.
 */
import { CalendarDays, CalendarX, Coffee, MapPin } from 'lucide-react';
import { useMemo, useState } from 'react';
import { WEEKDAY_SHORT } from '#/data/base/dates.ts';
import { useIsHoliday } from '#/data/hooks/useRegionHolidays.ts';
import type { SchedulePayload } from '#/data/model/schedulePayload.ts';
import { useNow } from '#/shell/hooks/useNow.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { classNames } from '#/shell/kit/classNames.ts';
import { EmptyState } from '#/shell/kit/EmptyState.tsx';
import { LoadingLine } from '#/shell/kit/LoadingLine.tsx';
import { SubjectIcon } from '#/shell/kit/SubjectIcon.tsx';
import { TabSwitch } from '#/shell/kit/TabSwitch.tsx';
import { Tile } from '#/shell/kit/Tile.tsx';
import { SCHOOL_WEEKDAYS } from '#/timetable/editor/lessonTimes.ts';
import {
  type FriendLesson,
  friendScheduleNow,
  isSharedScheduleStale,
  lessonsByWeekday,
} from '../presence/friendSchedule.ts';
import { usePresenceStore } from '../presence/usePresenceStore.ts';

export interface SharedScheduleDayViewProps {
  /** Undefined until it is known, null when there is none. */
  timetable: SchedulePayload | null | undefined;
  /**
   * Appears in the texts about somebody else's plan; with `isMe` the pupil is addressed directly.
   */
  name: string;
  isMe: boolean;
}

/**
 * Numbers as in `Date.getDay()`, where Sunday is 0. Saturday comes first, so that the tabs end
 * with Sunday.
 */
const WEEKEND = [6, 0];

/** Somebody's timetable, one day at a time. The caller puts it in a card or dialog. */
export function SharedScheduleDayView({ timetable, name, isMe }: SharedScheduleDayViewProps) {
  const now = useNow();
  // Null and undefined pass through unchanged. The hooks stand above the early returns because
  // React needs them in the same order on every render.
  const days = useMemo(() => timetable && lessonsByWeekday(timetable), [timetable]);
  const hasFailed = usePresenceStore((state) => state.haveSchedulesFailed);

  // Only undefined counts as loading. A plan that is already known stays visible even if a later
  // request has failed, since the flag is read nowhere else.
  if (timetable === undefined) {
    if (hasFailed) return <p className="small">Der Stundenplan konnte nicht geladen werden.</p>;
    return <LoadingLine>Stundenplan wird geladen …</LoadingLine>;
  }
  // Comes before the check for lessons, so an outdated plan is reported as outdated even when it
  // has none.
  if (isSharedScheduleStale(timetable?.schoolYearName, now)) {
    const year = timetable?.schoolYearName;
    const text = isMe
      ? `Dein Stundenplan stammt noch aus dem Schuljahr ${year}. Richte das neue Schuljahr ein, um deinen aktuellen Plan zu sehen.`
      : `${name} nutzt noch den Stundenplan aus dem vorherigen Schuljahr (${year}). Sobald das neue Schuljahr eingerichtet ist, erscheint der Plan hier.`;
    return (
      <EmptyState compact icon={<CalendarX />} title="Stundenplan abgelaufen" description={text} />
    );
  }
  // Covers both a missing plan (null) and one without a single lesson (size 0).
  if (!days?.size) {
    const [title, text] = isMe
      ? [
          'Noch kein Stundenplan',
          'Trag deine Stunden in den Einstellungen ein, dann steht dein Tag hier.',
        ]
      : [
          'Kein Stundenplan geteilt',
          `${name} hat den eigenen Stundenplan (noch) nicht mit dir geteilt.`,
        ];
    return <EmptyState compact icon={<CalendarDays />} title={title} description={text} />;
  }

  return (
    <div className="grid grid-cols-1 content-start gap-2.5">
      <Days timetable={timetable} days={days} now={now} />
      {!isMe && <p className="small">{name} teilt den Stundenplan mit dir</p>}
    </div>
  );
}

interface DaysProps {
  timetable: SchedulePayload | null;
  /**
   * The key is a weekday as in `getDay()`. A day without lessons must have no entry: an empty
   * array would show a blank list instead of "Kein Unterricht" and would add a tab for a free
   * Saturday.
   */
  days: Map<number, FriendLesson[]>;
  now: Date;
}

function Days({ timetable, days, now }: DaysProps) {
  const today = now.getDay();
  const isHoliday = useIsHoliday(now);
  // Outside the school days, Monday is opened, also on a Saturday with lessons. The value is read
  // on mounting only, so the tab does not jump when midnight passes.
  const [selected, setSelected] = useState(SCHOOL_WEEKDAYS.includes(today) ? today : 1);
  const lessons = days.get(selected);
  // The list has the lessons of all rotation weeks (A, B …). Two of them can be at the same time,
  // so the time alone does not say which lesson runs.
  const moment = selected === today ? friendScheduleNow(timetable, now, isHoliday) : null;
  // Breaks and free time mark no row. The rows are compared by lesson id: if Kunst (week A) and
  // Musik (week B) both run from 08:00 to 08:45, then at 08:15 in week A Kunst gets 30 and Musik
  // null.
  const running = moment?.kind === 'lesson' ? moment : null;

  // School days always have a tab, weekend days only if they have lessons. The dot marks today,
  // whichever tab is selected.
  const tabs = [...SCHOOL_WEEKDAYS, ...WEEKEND.filter((day) => days.has(day))].map((day) => ({
    value: day,
    label: (
      <span className="relative">
        {WEEKDAY_SHORT[day]}
        {day === today && (
          <span className="absolute -bottom-1 left-1/2 size-1 -translate-x-1/2 rounded-full bg-accent-mark" />
        )}
      </span>
    ),
  }));

  return (
    <>
      <TabSwitch
        layoutId="shared-schedule"
        options={tabs}
        value={selected}
        onChange={setSelected}
      />
      {lessons ? (
        <ul className="rows">
          {lessons.map((lesson) => (
            <LessonRow
              key={lesson.id}
              lesson={lesson}
              remainingMin={running?.lesson.id === lesson.id ? running.remainingMin : null}
            />
          ))}
        </ul>
      ) : (
        <EmptyState
          compact
          icon={<Coffee />}
          title="Kein Unterricht"
          description="An diesem Tag stehen keine Stunden im Plan."
        />
      )}
    </>
  );
}

/** `remainingMin` is null unless the lesson is running. */
function LessonRow(props: { lesson: FriendLesson; remainingMin: number | null }) {
  const { lesson, remainingMin } = props;
  const { subject, room, start, end } = lesson;
  // Compared with null, because 0 minutes left still belongs to a running lesson.
  const isRunning = remainingMin !== null;
  // Without a room, the subject's short name takes its place and the pin is left out.
  // `filter(Boolean)` drops missing parts, so a room "B12" without a teacher reads "B12" and not
  // "B12 · ".
  return (
    <li
      className={classNames(
        'row tone',
        isRunning && '-mx-2 w-auto rounded-md border border-tone-line bg-tone-soft px-2',
      )}
      style={{ '--tone': subject.color }}
    >
      <Tile soft tone={subject.color}>
        <SubjectIcon subject={subject} className="" />
      </Tile>
      <div className="grow">
        <div className="flex flex-wrap items-center gap-x-2">
          <b className="wrap-anywhere">{subject.name}</b>
          {isRunning && (
            <Badge live tone={subject.color}>
              läuft
            </Badge>
          )}
        </div>
        <small className="flex items-center gap-1">
          {room && <MapPin className="size-3.5 shrink-0" aria-hidden="true" />}
          <span className="cut">
            {[room || subject.short, subject.teacher].filter(Boolean).join(' · ')}
          </span>
        </small>
      </div>
      <div className="num grid whitespace-nowrap text-right font-semibold text-second text-sm">
        {start} – {end}
        {isRunning && <span className="text-tone-text">noch {remainingMin} min</span>}
      </div>
    </li>
  );
}
