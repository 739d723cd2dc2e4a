import { ClassesAndCoursesSection } from '#/schools/groups/ClassesAndCoursesSection.tsx';
import { HomeworkSharingSettingsSection } from '#/schools/homework/HomeworkSharingSettingsSection.tsx';
import { CloudSyncPanel } from '../account/CloudSyncPanel.tsx';

// These two sections need the card for signing in, which `schools` may not import.

export function ClassesSection() {
  return <ClassesAndCoursesSection accountCard={<CloudSyncPanel />} />;
}

export function HomeworkSection(props: { onNavigateToSection: (sectionId: string) => void }) {
  return <HomeworkSharingSettingsSection {...props} accountCard={<CloudSyncPanel />} />;
}
