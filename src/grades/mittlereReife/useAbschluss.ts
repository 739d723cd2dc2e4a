import { useMemo } from 'react';
import { inOrder } from '#/data/base/inOrder.ts';
import { useActiveSchoolYear } from '#/data/hooks/useActiveSchoolYear.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useGradingSettings } from '../hooks/useGradingSettings.ts';
import { computeAbschluss } from './abschluss.ts';
import type { AbschlussChange } from './abschlussChanges.ts';

/** The forecast of the Mittlere Reife; undefined for a school year without it. */
export function useAbschluss() {
  const settings = useActiveSchoolYear()?.abschluss;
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
