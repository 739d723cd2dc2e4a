import { useCallback } from 'react';
import { testUpperTerm } from '#/data/calendar/upperTerms.ts';
import type { Grade, Subject, Term } from '#/data/model/records.ts';
import { useUpperCalendar } from './useUpperCalendar.ts';

/**
 * Returns a function for the half-year in which a test without a result counts: the one in which it
 * is written, or the one chosen when the test was entered (`term`), if that is later. Outside the
 * upper school, always `term`.
 */
export function useTestTerm(subject: Subject) {
  const calendar = useUpperCalendar(subject);
  return useCallback(
    (test: Pick<Grade, 'date' | 'term'>): Term | undefined =>
      calendar ? testUpperTerm(test, calendar) : test.term,
    [calendar],
  );
}
