import { PageLayout } from '#/shell/kit/PageLayout.tsx';
import { GradingSettingsSection } from './GradingSettingsSection.tsx';
import { SubjectsSettingsSection } from './SubjectsSettingsSection.tsx';

export function GradingSettingsPage() {
  return (
    <PageLayout title="Notenberechnung" contentClassName="max-w-3xl">
      <GradingSettingsSection />
    </PageLayout>
  );
}

export function SubjectsSettingsPage() {
  return (
    <PageLayout title="Fächer" contentClassName="max-w-3xl">
      <SubjectsSettingsSection />
    </PageLayout>
  );
}
