import { Users } from 'lucide-react';
import { useFeatureFlags } from '#/data/hooks/useFeatureFlags.ts';
import { useAppStore } from '#/data/store/store.ts';
import { EmptyCard } from '#/shell/kit/EmptyState.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { FriendsCards } from '#/social/settings/FriendsCards.tsx';
import { CloudSyncPanel } from '../account/CloudSyncPanel.tsx';

export function FriendsSettingsSection() {
  const flags = useFeatureFlags();
  const userId = useAppStore((state) => state.authUser?.id);

  if (!flags.friends) {
    return (
      <EmptyCard
        icon={<Users />}
        title="Freunde-Funktion pausiert"
        description="Dieser Bereich ist vorübergehend deaktiviert oder wird gerade gewartet."
      />
    );
  }
  if (!userId) {
    return (
      <div className="stack">
        <Notice kind="info">
          Melde dich an, um Freunde hinzuzufügen sowie Hausaufgaben & Stundenplan zu teilen.
        </Notice>
        <CloudSyncPanel />
      </div>
    );
  }
  return <FriendsCards key={userId} />;
}
