import { useMemo } from 'react';
import { useActiveSchoolYear } from '#/data/hooks/useActiveSchoolYear.ts';
import { useAppStore } from '#/data/store/store.ts';
import { type SchoolContext, schoolContextOf } from './schoolContext.ts';

export function useSchoolContext(): SchoolContext | undefined {
  const markedYear = useAppStore((state) => state.schoolYears.find(({ active }) => active));
  const year = useActiveSchoolYear() ?? markedYear;
  const settings = useAppStore((state) => state.settings);
  return useMemo(() => schoolContextOf(year, settings ?? {}), [year, settings]);
}
