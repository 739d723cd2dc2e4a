import { AccountDeletionCard } from '../account/AccountDeletionCard.tsx';
import { CloudSyncPanel } from '../account/CloudSyncPanel.tsx';
import { BackupCard } from './BackupCard.tsx';
import { ManagementCard } from './ManagementCard.tsx';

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
