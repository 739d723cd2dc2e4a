import { RefreshCw } from 'lucide-react';
import { useState } from 'react';
import { isIos } from '#/data/device/platform.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { ToggleSwitch } from '#/shell/kit/ToggleSwitch.tsx';
import { AppleRemindersIcon } from '../BrandIcons.tsx';
import { IntegrationCard } from '../IntegrationCard.tsx';
import { requestRemindersPermission } from './remindersPlugin.ts';
import { getRemindersSyncState, syncAppleReminders } from './remindersSyncService.ts';

const HEADER = {
  icon: <AppleRemindersIcon />,
  title: 'Apple Erinnerungen',
  subtitle:
    'Gleiche deine Aufgaben automatisch mit der Apple Erinnerungen App ab (Siri, Apple Watch, Widgets).',
};

const NOT_GRANTED =
  'Zugriff auf Apple Erinnerungen wurde nicht gewährt. Bitte erlaube ihn in den iOS-Einstellungen unter Datenschutz & Sicherheit > Erinnerungen.';

const SYNC_TIME = new Intl.DateTimeFormat(undefined, { hour: '2-digit', minute: '2-digit' });

export function AppleRemindersCard() {
  const { isOn, lastSync, error, isBusy, switchTo, syncNow } = useRemindersCard();
  if (!isIos()) {
    return (
      <IntegrationCard {...HEADER}>
        <Notice kind="info">
          Diese Integration ist in der installierten iOS-App (iPhone & iPad) verfügbar. Auf
          Apple-Geräten synchronisiert pultino direkt mit der Apple-Erinnerungen-App.
        </Notice>
      </IntegrationCard>
    );
  }

  return (
    <IntegrationCard
      {...HEADER}
      right={<ToggleSwitch label={HEADER.title} checked={isOn} onChange={switchTo} />}
    >
      {isOn && (
        <dl className="well grid grid-cols-[1fr_auto] gap-x-3 gap-y-1 p-3 text-second text-sm">
          <dt>Liste in Apple Erinnerungen:</dt>
          <dd className="text-right font-semibold text-strong">pultino</dd>
          <dt>Zuletzt synchronisiert:</dt>
          <dd className="text-right font-semibold text-strong">
            {lastSync ? `${SYNC_TIME.format(lastSync)} Uhr` : 'Noch nicht'}
          </dd>
        </dl>
      )}
      {error && <Notice>{error}</Notice>}
      {isOn && (
        <Button variant="soft" icon={<RefreshCw />} busy={isBusy} onClick={syncNow}>
          {isBusy ? 'Gleicht ab…' : 'Jetzt synchronisieren'}
        </Button>
      )}
    </IntegrationCard>
  );
}

function useRemindersCard() {
  const isOn = useAppStore((state) => state.settings?.appleRemindersSync ?? false);
  const setSettings = useAppStore((state) => state.setSettings);
  const [earlierError, setEarlierError] = useState(getRemindersSyncState().error);
  const { run, busy, error } = useAction((action: () => Promise<void>) => {
    setEarlierError(null);
    return action();
  });

  async function sync() {
    const result = await syncAppleReminders(useAppStore.getState);
    if (!result.success) throw new Error(result.error);
  }

  async function switchTo(appleRemindersSync: boolean) {
    if (!appleRemindersSync) return setSettings({ appleRemindersSync });
    if ((await requestRemindersPermission()) !== 'granted') throw new Error(NOT_GRANTED);
    await setSettings({ appleRemindersSync });
    await sync();
  }

  return {
    isOn,
    lastSync: getRemindersSyncState().lastSync,
    error: error ?? (isOn ? earlierError : null),
    isBusy: busy,
    switchTo: (checked: boolean) => run(() => switchTo(checked)),
    syncNow: () => run(sync),
  };
}
