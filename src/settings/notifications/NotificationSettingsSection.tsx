import { Bell, Moon, Users } from 'lucide-react';
import { isBackendConfigured } from '#/data/clients/backend.ts';
import { isNativeApp } from '#/data/device/platform.ts';
import { useFeatureFlags } from '#/data/hooks/useFeatureFlags.ts';
import { isPushSupported } from '#/data/services/pushService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { Card } from '#/shell/kit/Card.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { TextField } from '#/shell/kit/TextField.tsx';
import { ToggleSwitch } from '#/shell/kit/ToggleSwitch.tsx';
import { CloudSyncPanel } from '../account/CloudSyncPanel.tsx';
import { DeviceCard } from './DeviceCard.tsx';
import { LiveActivityCard } from './LiveActivityCard.tsx';
import { Dimmable, SwitchRow } from './NotificationRows.tsx';
import { RemindersCard } from './RemindersCard.tsx';
import { useDeviceSwitch } from './useDeviceSwitch.ts';
import { type NotificationChoices, useNotificationSettings } from './useNotificationSettings.ts';

const QUIET_FIELDS = [
  ['from', 'Von'],
  ['to', 'Bis'],
] as const;

const FRIEND_EVENTS = [
  ['social', 'posts', 'Neue Posts von Freunden'],
  ['social', 'reactions', 'Reaktionen auf deine Posts'],
  ['social', 'comments', 'Kommentare auf deine Posts'],
  ['friends', 'requests', 'Freundschaftsanfragen'],
  ['friends', 'accepted', 'Angenommene Anfragen'],
  ['friends', 'sharedHomework', 'Geteilte Hausaufgaben'],
] as const;

const SIGN_IN_FIRST = 'Melde dich zuerst an – dann kannst du Benachrichtigungen einschalten.';

interface ChoiceCardProps {
  choices: NotificationChoices;
  isOn: boolean;
}

export function NotificationSettingsSection() {
  const isSignedIn = useAppStore((state) => state.authUser !== null);
  const obstacle = isNativeApp() ? null : browserObstacle(isSignedIn);
  if (!obstacle) return <NotificationCards />;
  return (
    <div className="stack">
      <Card>
        <SectionHeader icon={<Bell />} title="Benachrichtigungen" />
        <p>{obstacle}</p>
      </Card>
      {obstacle === SIGN_IN_FIRST && <CloudSyncPanel />}
    </div>
  );
}

function browserObstacle(isSignedIn: boolean): string | null {
  if (!isPushSupported()) {
    return 'Dieser Browser unterstützt keine Benachrichtigungen. In der installierten pultino-App funktionieren sie.';
  }
  if (!isBackendConfigured) return 'Cloud-Sync ist nicht eingerichtet.';
  return isSignedIn ? null : SIGN_IN_FIRST;
}

function NotificationCards() {
  const device = useDeviceSwitch();
  const choices = useNotificationSettings();
  const { liveActivity } = useFeatureFlags();
  return (
    <div className="stack">
      <DeviceCard device={device} />
      <RemindersCard choices={choices} isOn={device.isOn} />
      <QuietHoursCard choices={choices} isOn={device.isOn} />
      {liveActivity && <LiveActivityCard choices={choices} />}
      <FriendsCard choices={choices} isOn={device.isOn} />
    </div>
  );
}

function QuietHoursCard({ choices, isOn }: ChoiceCardProps) {
  const { quietHours } = choices.notifications;
  return (
    <Card>
      <Dimmable isDimmed={!isOn}>
        <SectionHeader
          icon={<Moon />}
          title="Stille Zeit"
          right={
            <ToggleSwitch
              label="Stille Zeit"
              checked={quietHours.enabled}
              onChange={(enabled) => choices.change('quietHours', { enabled })}
            />
          }
        />
        <p className="small">In dieser Zeit kommen keine Benachrichtigungen durch.</p>
        {quietHours.enabled && (
          <div className="mt-3 grid max-w-sm grid-cols-(--two-columns) gap-3">
            {QUIET_FIELDS.map(([field, label]) => (
              <TextField
                key={field}
                label={label}
                type="time"
                required
                value={quietHours[field]}
                onChange={(text) => text && choices.change('quietHours', { [field]: text })}
              />
            ))}
          </div>
        )}
      </Dimmable>
    </Card>
  );
}

function FriendsCard({ choices, isOn }: ChoiceCardProps) {
  const isWanted = { ...choices.notifications.social, ...choices.notifications.friends };
  return (
    <Card>
      <SectionHeader icon={<Users />} title="Freunde" />
      <p className="small">
        {isNativeApp()
          ? 'Kommt bisher nur in der Web-Version an. Was du hier einstellst, gilt dort.'
          : 'Sofort, wenn bei deinen Freunden etwas passiert.'}
      </p>
      <Dimmable isDimmed={!isOn && !isNativeApp()} className="rows mt-1">
        {FRIEND_EVENTS.map(([group, event, label]) => (
          <SwitchRow
            key={event}
            label={label}
            checked={isWanted[event]}
            onChange={(checked) => choices.change(group, { [event]: checked })}
          />
        ))}
      </Dimmable>
    </Card>
  );
}
