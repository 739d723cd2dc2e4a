import { addDays, formatDate } from '#/data/base/dates.ts';
import type { Absence } from '#/data/model/records.ts';
import { ABSENCE_STATUS_LABELS, absenceKindCounts } from '#/data/model/schoolConstants.ts';
import { type Plan, type PlanDay, planDays } from '../days/plan.ts';
import { mondayAt } from '../week/weeks.ts';

const AGENDA_WEEKS = 4;

export interface AgendaWeek {
  monday: number;
  days: PlanDay[];
}

/** This week and the next three. A weekend day is only listed when it is today or has entries. */
export function agendaWeeks(plan: Plan): AgendaWeek[] {
  return Array.from({ length: AGENDA_WEEKS }, (_, week) => {
    const monday = mondayAt(plan.today, week);
    const days = planDays(plan, monday, 7).filter(
      ({ isToday, dayLessons, items, absences }, index) =>
        index < 5 || isToday || dayLessons.length + items.length + absences.length > 0,
    );
    return { monday, days };
  });
}

/** "6. Okt." */
export function dayMonthText(day: Date | number): string {
  return formatDate(day, { day: 'numeric', month: 'short' });
}

export function weekRangeText(monday: number): string {
  return `${dayMonthText(monday)} – ${dayMonthText(addDays(monday, 6))}`;
}

/** "Offen · 08:00–08:45 · Zahnarzt" */
export function absenceDayText(absence: Absence, day: number): string {
  const { status, scope, missed, note } = absence;
  const times = missed
    .filter(({ date }) => date === day)
    .map(({ start, end }) => `${start}–${end}`);
  const extent = scope === 'day' ? 'Ganztägig' : times.join(', ') || 'Einzelne Stunden';
  // The note of a school event is its name.
  if (!absenceKindCounts(absence.kind)) return extent;
  return [ABSENCE_STATUS_LABELS[status], extent, note].filter(Boolean).join(' · ');
}

/** "8:00" for "08:00". */
export function shortTime(time: string): string {
  return time.replace(/^0(?=\d)/, '');
}
