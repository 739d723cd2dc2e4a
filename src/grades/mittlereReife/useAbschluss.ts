import { useMemo } from 'react';
import { inOrder } from '#/data/base/inOrder.ts';
import { useActiveSchoolYear } from '#/data/hooks/useActiveSchoolYear.ts';
import { knowsRealschuleExams } from '#/data/model/schoolConstants.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useGradingSettings } from '../hooks/useGradingSettings.ts';
import { computeAbschluss } from './abschluss.ts';
import type { AbschlussChange } from './abschlussChanges.ts';

/** The forecast of the Mittlere Reife; undefined for a school year without it. */
export function useAbschluss() {
  const schoolYear = useActiveSchoolYear();
  const hasKnownRules = useAppStore((state) =>
    knowsRealschuleExams(schoolYear?.region ?? state.settings?.region),
  );
  const settings = hasKnownRules ? schoolYear?.abschluss : undefined;
  const subjects = useAppStore((state) => state.subjects);
  const grades = useAppStore((state) => state.allYearGrades);
  const { config } = useGradingSettings();

  return useMemo(
    () =>
      settings && {
        settings,
        subjects,
        result: computeAbschluss(subjects, grades, settings, config),
      },
    [settings, subjects, grades, config],
  );
}

export type AbschlussView = NonNullable<ReturnType<typeof useAbschluss>>;

/** Stores a change. Quick changes are applied one after the other, so that none is lost. */
export function changeAbschluss(change: AbschlussChange): void {
  void inOrder(async () => {
    const { schoolYears, activeSchoolYearId, subjects, updateSchoolYear } = useAppStore.getState();
    const current = schoolYears.find(({ id }) => id === activeSchoolYearId)?.abschluss;
    if (!activeSchoolYearId || !current) return;
    const abschluss = { ...current, ...change(current, subjects) };
    await updateSchoolYear(activeSchoolYearId, { abschluss });
  });
}
