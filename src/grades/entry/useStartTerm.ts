import { isoLocal } from '#/data/base/dates.ts';
import { derivedUpperTerm } from '#/data/calendar/upperTerms.ts';
import { useRegionHolidays } from '#/data/hooks/useRegionHolidays.ts';
import { useSubjectYear } from '#/data/hooks/useSubjectYear.ts';
import type { Grade, Subject, Term } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';

/**
 * The half-year with which the editor starts. A test without a result may have been announced in an
 * earlier half-year than the one in which it is written and counts.
 */
export function useStartTerm(initial: Partial<Grade>, subject: Subject): Term | undefined {
  const { id, date, isPending, value, term } = initial;
  const year = useSubjectYear(subject);
  const subdivision = useAppStore((state) => state.settings?.region.subdivision);
  const holidays = useRegionHolidays();
  const isWithoutResult = isPending || (id !== undefined && value === undefined);
  if (!year?.oberstufe || !isWithoutResult || !date) return term;

  const { startDate } = year;
  const written = derivedUpperTerm({ subdivision, startDate, holidays, today: isoLocal(date) });
  return term && term > written ? term : written;
}
