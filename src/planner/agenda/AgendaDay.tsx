import './agenda.css';
import { ChevronRight, Coffee, TreePalm } from 'lucide-react';
import { memo } from 'react';
import { WEEKDAY_NAMES } from '#/data/base/dates.ts';
import { absenceName } from '#/data/model/absenceName.ts';
import type { Absence } from '#/data/model/records.ts';
import { absenceKindCounts } from '#/data/model/schoolConstants.ts';
import { ABSENCE_STATUS_COLORS } from '#/shell/entry/entryColors.ts';
import { Badge } from '#/shell/kit/Badge.tsx';
import { classNames } from '#/shell/kit/classNames.ts';
import { iconForAbsenceKind } from '../absences/absenceKindIcons.ts';
import { itemKey, matchItemsToLessons } from '../days/dayItems.ts';
import { itemColor } from '../days/ItemChip.tsx';
import type { PlanActions, PlanDay } from '../days/plan.ts';
import { longDayText } from '../days/sheetContents.ts';
import { CreateTimetableLink, useHasTimetable } from '../week/CreateTimetableLink.tsx';
import { AgendaDeadlineRow, AgendaLessonEntry } from './AgendaEntries.tsx';
import { absenceDayText, dayMonthText } from './agendaDays.ts';

interface AgendaDayProps extends PlanDay {
  actions: PlanActions;
}

export const AgendaDay = memo(function AgendaDay(props: AgendaDayProps) {
  const { day, isToday, holiday, dayLessons, items, absences, subjById, actions } = props;
  const { matchedForLesson, tasksForLesson, leftover } = matchItemsToLessons(dayLessons, items);

  return (
    <section
      className="agenda-day"
      data-daydrop={day}
      aria-label={longDayText(day)}
      aria-current={isToday ? 'date' : undefined}
    >
      <DayHead {...props} />
      {absences.map((absence) => (
        <AbsenceRow key={absence.id} absence={absence} day={day} actions={actions} />
      ))}
      {dayLessons.length === 0 && <FreeDayRow holiday={holiday} isToday={isToday} />}
      {dayLessons.map((lesson) => (
        <AgendaLessonEntry
          key={lesson.id}
          lesson={lesson}
          day={day}
          subject={subjById.get(lesson.subjectId)}
          deadline={matchedForLesson.get(lesson.id)}
          tasks={tasksForLesson.get(lesson.id)}
          actions={actions}
        />
      ))}
      {leftover.length > 0 && (
        <p className="caps on-page mx-1 mt-1.5">
          {dayLessons.length > 0 ? 'Außerdem an diesem Tag' : 'Aufgaben & Termine'}
        </p>
      )}
      {leftover.map((item) => (
        <div
          key={itemKey(item)}
          className="agenda-entry tone"
          style={{ '--tone': itemColor(item, subjById.get(item.subjectId)) }}
        >
          <AgendaDeadlineRow item={item} subject={subjById.get(item.subjectId)} actions={actions} />
        </div>
      ))}
    </section>
  );
});

function DayHead({ day, isToday, actions }: AgendaDayProps) {
  return (
    <h3>
      <button
        type="button"
        className="agenda-day-head on-page full"
        onClick={() => actions.onOpenDay(day)}
      >
        <span className="vh">{`Tagesübersicht ${longDayText(day)}`}</span>
        <span className={classNames('head text-xl', isToday && 'marker')} aria-hidden="true">
          {WEEKDAY_NAMES[new Date(day).getDay()]}
        </span>
        <span className="small" aria-hidden="true">
          {dayMonthText(day)}
        </span>
        {isToday && (
          <span aria-hidden="true">
            <Badge variant="solid">Heute</Badge>
          </span>
        )}
        <ChevronRight aria-hidden="true" />
      </button>
    </h3>
  );
}

function FreeDayRow({ holiday, isToday }: Pick<PlanDay, 'holiday' | 'isToday'>) {
  const hasTimetable = useHasTimetable();
  // Without a timetable, a day without lessons may be a school day. So only holidays get the row, and
  // today, where it contains the link to create a timetable.
  if (!hasTimetable && !isToday && !holiday) return null;
  return (
    <div
      className={classNames(
        'agenda-entry agenda-row tone',
        holiday
          ? 'text-tone-text [--tone:var(--hue-amber)]'
          : 'agenda-entry-free text-muted [--tone:var(--hue-grey)]',
      )}
    >
      {holiday ? <TreePalm aria-hidden="true" /> : <Coffee aria-hidden="true" />}
      <span className="grow">{holiday?.name ?? 'Kein Unterricht'}</span>
      {isToday && <CreateTimetableLink />}
    </div>
  );
}

function AbsenceRow(props: { absence: Absence; day: number; actions: PlanActions }) {
  const { absence, day, actions } = props;
  const Icon = iconForAbsenceKind(absence.kind);
  return (
    <button
      type="button"
      className="agenda-entry agenda-row tone"
      style={{ '--tone': ABSENCE_STATUS_COLORS[absence.status] }}
      onClick={() => actions.onOpenAbsence(absence, day)}
    >
      <Icon aria-hidden="true" />
      <span className="agenda-row-text">
        <b className="title">
          {absenceKindCounts(absence.kind) && 'Fehlzeit · '}
          {absenceName(absence)}
        </b>
        <span className="meta text-second">{absenceDayText(absence, day)}</span>
      </span>
      <ChevronRight className="agenda-row-chevron" aria-hidden="true" />
    </button>
  );
}
