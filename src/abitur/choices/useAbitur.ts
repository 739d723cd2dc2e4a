import { useCallback } from 'react';
import { shallow, useShallow } from 'zustand/shallow';
import { useActiveSchoolYear } from '#/data/hooks/useActiveSchoolYear.ts';
import { useToday } from '#/data/hooks/useToday.ts';
import { DEFAULT_GRADING_CONFIG } from '#/data/model/settings.ts';
import type { AppData } from '#/data/store/core/types.ts';
import { useAppStore } from '#/data/store/store.ts';
import { endYearOf, isPastChristmasOfStartYear } from '#/data/years/schoolYears.ts';
import type { AbiturTarget } from '#/grades/overview/abiturTarget.ts';
import type { RegionalInput } from '../engine/abiturInput.ts';
import type { AbiturChange } from './abiturChanges.ts';
import { type AbiturView, abiturView, hasFewResults } from './abiturView.ts';

let lastView: AbiturView | undefined;

/** One result for all screens, computed once per change of its inputs. */
export function useAbitur(): AbiturView {
  return useAppStore(sharedView);
}

/** Why the screens show no grade yet; null if they do. */
export function useTooEarly(): 'before Christmas' | 'few results' | null {
  const year = useActiveSchoolYear();
  const today = useToday();
  const view = useAbitur();
  if (year && !isPastChristmasOfStartYear(year.startDate, today)) return 'before Christmas';
  return hasFewResults(view) ? 'few results' : null;
}

/**
 * The target in the grades page's chart; null if there is none or nothing is needed for it.
 * Computes nothing for a pupil without a target grade.
 */
export function useAbiturTarget(): AbiturTarget | null {
  return useAppStore(
    useShallow((state) => {
      const year = activeYear(state);
      const plan = year?.oberstufe && year.abitur?.targetGrade ? sharedView(state).plan : null;
      if (!plan?.neededAveragePoints) return null;
      return { grade: plan.targetGrade, neededAveragePoints: plan.neededAveragePoints };
    }),
  );
}

/** Changes the choices of the active school year. */
export function useChangeAbitur(): (change: AbiturChange) => Promise<void> {
  const yearId = useAppStore((state) => state.activeSchoolYearId);
  const changeAbitur = useAppStore((state) => state.changeAbitur);
  return useCallback(
    async (change) => {
      if (yearId) await changeAbitur(yearId, change);
    },
    [yearId, changeAbitur],
  );
}

function sharedView(state: AppData): AbiturView {
  const year = activeYear(state);
  const input: RegionalInput = {
    subjects: state.subjects,
    allYearGrades: state.allYearGrades,
    abitur: year?.abitur,
    config: state.settings?.gradingConfig ?? DEFAULT_GRADING_CONFIG,
    year,
    subdivision: state.settings?.region?.subdivision,
    abiturYear: year && endYearOf(year),
  };
  if (!lastView || !shallow(lastView.input, input)) lastView = abiturView(input);
  return lastView;
}

function activeYear({ schoolYears, activeSchoolYearId }: AppData) {
  return schoolYears.find(({ id }) => id === activeSchoolYearId);
}
