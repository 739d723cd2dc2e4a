import { CirclePause } from 'lucide-react';
import type { ReactNode } from 'react';
import { useActiveSchoolPeriod, useActiveSchoolYear } from '#/data/hooks/useActiveSchoolYear.ts';
import { useFeatureFlags } from '#/data/hooks/useFeatureFlags.ts';
import { useAppStore } from '#/data/store/store.ts';
import { schoolIdForPeriod } from '#/data/years/schoolPeriods.ts';
import { EmptyCard } from '#/shell/kit/EmptyState.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SchoolPicker } from '../search/SchoolPicker.tsx';
import { SchoolPanel } from './SchoolPanel.tsx';

/** `accountCard` lets a pupil without an account sign in. */
export function ClassesAndCoursesSection({ accountCard }: { accountCard: ReactNode }) {
  const flags = useFeatureFlags();
  const userId = useAppStore((state) => state.authUser?.id);
  const year = useActiveSchoolYear();
  const period = useActiveSchoolPeriod();
  const changeSchoolForPeriod = useAppStore((state) => state.changeSchoolForPeriod);

  if (!flags.groups) {
    return (
      <EmptyCard
        icon={<CirclePause />}
        title="Klassen & Kurse pausiert"
        description="Dieser Bereich ist vorübergehend deaktiviert oder wird gerade gewartet."
      />
    );
  }
  if (!userId) {
    return (
      <>
        <Notice kind="info">Melde dich an, um deiner Klasse oder deinen Kursen beizutreten.</Notice>
        {accountCard}
      </>
    );
  }
  if (!year || !period) return null;

  const schoolId = schoolIdForPeriod(period, year);
  if (!schoolId) return <SchoolPicker onSelect={(id) => changeSchoolForPeriod(period.id, id)} />;
  return (
    <SchoolPanel key={`${period.id} ${schoolId}`} schoolId={schoolId} period={period} year={year} />
  );
}
