import { Radio } from 'lucide-react';
import { useState } from 'react';
import { useAppStore } from '#/data/store/store.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { ToggleSwitch } from '#/shell/kit/ToggleSwitch.tsx';
import {
  endLessonActivity,
  startLiveActivityDemo,
} from '#/timetable/liveActivity/liveActivityPlugin.ts';
import { syncLessonLiveActivity } from '#/timetable/liveActivity/liveActivityService.ts';
import { useLiveActivitySupport } from '#/timetable/liveActivity/useLiveActivitySupport.ts';
import type { NotificationChoices } from './useNotificationSettings.ts';

export function LiveActivityCard({ choices }: { choices: NotificationChoices }) {
  const { available, enabledBySystem } = useLiveActivitySupport();
  const isUsable = available && enabledBySystem;

  async function switchTo(enabled: boolean) {
    await choices.change('liveActivities', { enabled });
    await (enabled ? syncLessonLiveActivity(useAppStore.getState) : endLessonActivity());
  }

  return (
    <Card>
      <SectionHeader
        icon={<Radio />}
        title="Live-Aktivität"
        right={
          <ToggleSwitch
            label="Live-Aktivität"
            checked={choices.notifications.liveActivities.enabled}
            disabled={!isUsable}
            onChange={switchTo}
          />
        }
      />
      <p className="small">
        Aktuelle Stunde und Pause – und der laufende Lern-Timer – auf dem Sperrbildschirm, in der
        Dynamic Island (iOS) oder Statusleisten-Pille (Android).
      </p>
      {isUsable ? (
        <Preview />
      ) : (
        <p className="small mt-2 font-semibold">
          {available
            ? 'In den Systemeinstellungen für pultino ausgeschaltet.'
            : 'Nur in der installierten App auf iPhone, iPad oder Android.'}
        </p>
      )}
    </Card>
  );
}

function Preview() {
  const [isRunning, setIsRunning] = useState(false);

  function toggle() {
    void (isRunning ? endLessonActivity() : startLiveActivityDemo());
    setIsRunning(!isRunning);
  }

  return (
    <div className="mt-3 flex flex-wrap items-center gap-x-3 gap-y-2">
      <Button size="sm" onClick={toggle}>
        {isRunning ? 'Vorschau beenden' : 'Vorschau testen (5 Min)'}
      </Button>
      {isRunning && (
        <p className="small">Schau auf deinen Sperrbildschirm oder in die Statusleiste.</p>
      )}
    </div>
  );
}
