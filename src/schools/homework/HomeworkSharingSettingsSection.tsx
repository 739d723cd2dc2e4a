import { School, Share2, Users } from 'lucide-react';
import { type ReactNode, useEffect } from 'react';
import { homeworkSharingMode } from '#/data/homework/sharingGroups.ts';
import { knownMemberships } from '#/data/services/knownMembershipsService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SegmentedControl, type SegmentOption } from '#/shell/kit/SegmentedControl.tsx';
import { FriendSharingCards } from './FriendSharingCards.tsx';
import { GroupSharingCards } from './GroupSharingCards.tsx';
import { SharingCard } from './SharingParts.tsx';
import { useGroupContacts } from './useGroupContacts.ts';
import { useHomeworkSwitches } from './useHomeworkSwitches.ts';

interface HomeworkSharingSettingsSectionProps {
  /** Lets a signed-out pupil sign in. */
  accountCard: ReactNode;
  onNavigateToSection: (sectionId: string) => void;
}

const MODES: SegmentOption<'klasse' | 'friends'>[] = [
  { value: 'klasse', label: 'Klasse & Kurse', icon: <School /> },
  { value: 'friends', label: 'Freunde', icon: <Users /> },
];

export function HomeworkSharingSettingsSection({
  accountCard,
  onNavigateToSection,
}: HomeworkSharingSettingsSectionProps) {
  const userId = useAppStore((state) => state.authUser?.id);
  if (userId)
    return <SharingSettings key={userId} userId={userId} openSection={onNavigateToSection} />;
  return (
    <>
      <Notice kind="info">
        Melde dich an, um Hausaufgaben mit deiner Klasse, deinen Kursen oder deinen Freunden zu
        teilen und zu empfangen.
      </Notice>
      {accountCard}
    </>
  );
}

function SharingSettings({
  userId,
  openSection,
}: {
  userId: string;
  openSection: (id: string) => void;
}) {
  const periodId = useAppStore((state) => state.activeSchoolPeriodId);
  const contacts = useGroupContacts(userId, periodId);
  const { settings, switchReceiving } = useHomeworkSwitches();
  const memberships = contacts?.memberships ?? knownMemberships(userId, periodId ?? '') ?? [];
  const mode = homeworkSharingMode(settings.homeworkSharingMode, memberships);
  useEffect(() => void useAppStore.getState().loadFriends(), []);

  return (
    <>
      <SharingCard
        icon={<Share2 />}
        title="Hausaufgaben teilen & empfangen"
        text="Wähle, ob du Hausaufgaben über deine Klasse & Kurse oder über deine persönliche Freundesliste organisieren möchtest."
      >
        <div className="mt-3 max-w-md">
          <SegmentedControl
            options={MODES}
            value={mode}
            onChange={(chosen) => switchReceiving(() => ({ homeworkSharingMode: chosen }))}
          />
        </div>
      </SharingCard>
      {mode === 'klasse' ? (
        <GroupSharingCards contacts={contacts} onJoin={() => openSection('klassen')} />
      ) : (
        <FriendSharingCards onAddFriends={() => openSection('friends')} />
      )}
    </>
  );
}
