import { addDays, isoLocal } from '#/data/base/dates.ts';
import { isSchoolDay } from '#/data/calendar/schoolDays.ts';
import { absenceName } from '#/data/model/absenceName.ts';
import type { Absence } from '#/data/model/records.ts';
import {
  type AbsenceContext,
  type AbsenceFields,
  draftAbsence,
  formOfAbsence,
} from './absenceForm.ts';

/**
 * The absence that a new one of whole days repeats or continues: it covers these days already, or
 * it waits for its excuse and ended on the school day before, with no holiday between them.
 */
export function continuedAbsence(
  { scope, status, startDate, endDate, ...fields }: AbsenceFields,
  absences: Absence[],
  { holidays }: Pick<AbsenceContext, 'holidays'>,
): Absence | undefined {
  const isMonday = new Date(startDate).getDay() === 1;
  const dayBefore = addDays(startDate, isMonday ? -3 : -1);
  const earliestEnd = isSchoolDay(isoLocal(dayBefore), holidays) ? dayBefore.getTime() : startDate;
  return absences.find((other) => {
    const isSame =
      scope === 'day' && other.scope === 'day' && absenceName(other) === absenceName(fields);
    if (!isSame || other.startDate > startDate) return false;
    if (other.endDate >= endDate) return status === 'offen' || status === other.status;
    return status === 'offen' && other.status === 'offen' && other.endDate >= earliestEnd;
  });
}

/** What changes in the stored absence when it goes on with these fields. */
export function continuation(
  stored: Absence,
  { endDate, missed, note }: AbsenceFields,
  context: AbsenceContext,
): Partial<Absence> {
  const notes = new Set([stored.note, note].filter(Boolean));
  const patch = { note: [...notes].join(' · ') || undefined };
  if (endDate <= stored.endDate) return patch;

  const usualDueDate = (lastDay: number) =>
    draftAbsence({ ...formOfAbsence({ ...stored, endDate: lastDay }), dueDay: null }, context)
      .fields.excuseDueDate;
  const isUsual = stored.excuseDueDate === usualDueDate(stored.endDate);
  return {
    ...patch,
    endDate,
    missed: [...stored.missed, ...missed.filter(({ date }) => date > stored.endDate)],
    excuseDueDate: isUsual ? usualDueDate(endDate) : stored.excuseDueDate,
  };
}
