import { AccountDeletionCard } from '../account/AccountDeletionCard.tsx';
import { CloudSyncPanel } from '../account/CloudSyncPanel.tsx';
import { BackupCard } from './BackupCard.tsx';
import { ManagementCard } from './ManagementCard.tsx';

/** The actions that export, replace or delete all of the pupil's data. */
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
