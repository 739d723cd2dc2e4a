import { CloudSyncPanel } from '../account/CloudSyncPanel.tsx';

/** The pupil and the school. */
export function ProfileSettingsSection() {
  return (
    <div className="stack">
      <CloudSyncPanel />
    </div>
  );
}
