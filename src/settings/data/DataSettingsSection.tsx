import { AccountDeletionCard } from '../account/AccountDeletionCard.tsx';
import { CloudSyncPanel } from '../account/CloudSyncPanel.tsx';
import { BackupCard } from './BackupCard.tsx';
import { ManagementCard } from './ManagementCard.tsx';

/** Everything that moves or removes the pupil's records as a whole. */
export function DataSettingsSection() {
  return (
    <div className="stack">
      <CloudSyncPanel inDataSection />
      <BackupCard />
      <ManagementCard />
      <AccountDeletionCard />
    </div>
  );
}
