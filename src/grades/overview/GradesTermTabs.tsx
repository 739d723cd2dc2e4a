import { useMemo } from 'react';
import { selectableUpperTerms } from '#/data/calendar/upperTerms.ts';
import { useRegionHolidays } from '#/data/hooks/useRegionHolidays.ts';
import type { SchoolYear } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { TabSwitch } from '#/shell/kit/TabSwitch.tsx';
import type { GradesTab } from './useGradesTab.ts';

interface GradesTermTabsProps {
  /** A school year of the upper school. */
  schoolYear: SchoolYear;
  tab: GradesTab;
  onChoose: (tab: GradesTab) => void;
}

/** Tabs for the half-years of the upper school, and for all of them together. */
export function GradesTermTabs({ schoolYear, tab, onChoose }: GradesTermTabsProps) {
  const grades = useAppStore((state) => state.allYearGrades);
  const activeTerm = useAppStore((state) => state.activeTerm);
  const holidays = useRegionHolidays();
  const terms = useMemo(
    () => selectableUpperTerms({ year: schoolYear, grades, activeTerm, holidays }),
    [schoolYear, grades, activeTerm, holidays],
  );

  return (
    <TabSwitch<GradesTab>
      // On a line of its own where the title leaves no room.
      className="-my-[3px] order-1 basis-full @min-[660px]:order-none @min-[660px]:basis-auto"
      size="sm"
      layoutId="grades-term"
      value={tab}
      onChange={onChoose}
      options={[
        ...terms.map(({ term, label }) => ({ value: term, label })),
        { value: 'overview', label: 'Übersicht' },
      ]}
    />
  );
}
