import { ClassesAndCoursesSection } from '#/schools/groups/ClassesAndCoursesSection.tsx';
import { HomeworkSharingSettingsSection } from '#/schools/homework/HomeworkSharingSettingsSection.tsx';
import { CloudSyncPanel } from '../account/CloudSyncPanel.tsx';

// Both sections need an account, and `schools` may not import its card.

export function ClassesSection() {
  return <ClassesAndCoursesSection accountCard={<CloudSyncPanel />} />;
}

export function HomeworkSection(props: { onNavigateToSection: (sectionId: string) => void }) {
  return <HomeworkSharingSettingsSection {...props} accountCard={<CloudSyncPanel />} />;
}
