import { useMemo, useRef } from 'react';
import { abiturExamDates } from '#/abitur/dates/examDates.ts';
import { useActiveSchoolYear } from '#/data/hooks/useActiveSchoolYear.ts';
import { useDayResolver } from '#/data/hooks/useDayResolver.ts';
import { useDueDays } from '#/data/hooks/useDueDays.ts';
import { useRegionHolidays } from '#/data/hooks/useRegionHolidays.ts';
import { useToday } from '#/data/hooks/useToday.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useSubjectsById } from '../tasks/useSubjectsById.ts';
import { buildDayAbsences, buildDayItems, type DayItems, keepUnchangedDays } from './dayItems.ts';
import type { Plan } from './plan.ts';

/** Returns the same object until one of its fields changes. */
export function usePlan(): Plan {
  const today = useToday();
  const subjById = useSubjectsById();
  const holidays = useRegionHolidays();
  const resolveDay = useDayResolver();
  const deadlinesByDay = useDayItems();
  const absences = useAppStore((state) => state.allYearAbsences);
  const absencesByDay = useMemo(() => buildDayAbsences(absences), [absences]);

  return useMemo(
    () => ({ today, subjById, holidays, resolveDay, deadlinesByDay, absencesByDay }),
    [today, subjById, holidays, resolveDay, deadlinesByDay, absencesByDay],
  );
}

function useDayItems(): DayItems {
  const tasks = useAppStore((state) => state.tasks);
  const grades = useAppStore((state) => state.grades);
  const subjects = useAppStore((state) => state.subjects);
  const abitur = useActiveSchoolYear()?.abitur;
  const abiturExams = useMemo(() => abiturExamDates(subjects, abitur), [subjects, abitur]);
  const dueDayOf = useDueDays();
  const last = useRef<DayItems>(new Map());

  return useMemo(() => {
    const dayItems = buildDayItems({ tasks, grades, abiturExams }, dueDayOf);
    last.current = keepUnchangedDays(last.current, dayItems);
    return last.current;
  }, [tasks, grades, abiturExams, dueDayOf]);
}
