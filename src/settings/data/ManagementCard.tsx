import { Wrench } from 'lucide-react';
import { useEffect, useState } from 'react';
import { clearLocalDatabase, exitDemoMode } from '#/data/demo/demoModeService.ts';
import {
  loadDemoData,
  loadUpperSchoolDemo,
  watchYearInUse,
  YEAR_IN_USE,
} from '#/data/demo/demoService.ts';
import { useIsDemoMode } from '#/data/hooks/useDemoMode.ts';
import { useAppStore } from '#/data/store/store.ts';
import { forgetHeldChanges, hasHeldChanges } from '#/data/sync/heldChanges.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { askToConfirm } from '#/shell/kit/askToConfirm.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { SettingsRow } from '#/shell/kit/SettingsRow.tsx';
import { SignOutDialog } from '../account/SignOutDialog.tsx';
import { DataNotice } from './DataNotice.tsx';
import { type DataMessage, storageText } from './dataTexts.ts';
import { useReplaceData } from './useReplaceData.ts';

const FOR_GOOD = 'Das kann nicht rückgängig gemacht werden.';
const WITH_OTHERS =
  'Auf diesem Gerät warten Einträge, bis sich ein anderes Konto wieder anmeldet. Auch sie gehen verloren.';

export function ManagementCard() {
  return (
    <Card>
      <SectionHeader icon={<Wrench />} tone="muted" title="Verwaltung" />
      <DemoRow />
      <StorageRow />
      <RestartRow />
      <ResetRow />
    </Card>
  );
}

function DemoRow() {
  const isDemo = useIsDemoMode();
  // Most pupils have entries, so the buttons are hidden until that is known.
  const [isInUse, setIsInUse] = useState(true);
  useEffect(() => watchYearInUse(setIsInUse), []);
  const [message, setMessage] = useState<DataMessage | null>(null);
  const replaceData = useReplaceData(setMessage);
  const school = useAction(() => load('Demodaten', loadDemoData));
  const upperSchool = useAction(() => load('Oberstufe-Demodaten', loadUpperSchoolDemo));
  const exit = useAction(async () => {
    const isSure = await askToConfirm({
      title: 'Demo-Modus wirklich beenden?',
      text: 'Alle Beispieldaten werden zurückgesetzt.',
      confirmLabel: 'Beenden',
      danger: true,
    });
    if (isSure) await exitDemoMode();
  });

  async function load(name: string, loadRecords: typeof loadDemoData) {
    const isSure = await askToConfirm({
      title: `${name} laden?`,
      text: 'Die Fächer dieses Schuljahrs werden durch Beispiele ersetzt, auch auf deinen anderen Geräten.',
      confirmLabel: 'Laden',
      danger: true,
    });
    if (!isSure) return;
    await replaceData({
      write: () => loadRecords({ asDemoMode: false }).then(() => `${name} geladen.`),
    });
  }

  return (
    <>
      <SettingsRow
        label="Demodaten"
        hint={
          isInUse
            ? YEAR_IN_USE
            : 'Lädt fertige Beispieldaten ins aktuelle Schuljahr (andere Jahre bleiben erhalten).'
        }
      >
        <div className="flex flex-none flex-wrap gap-2">
          {!isInUse && (
            <>
              <Button size="sm" busy={school.busy} disabled={upperSchool.busy} onClick={school.run}>
                Schule
              </Button>
              <Button
                size="sm"
                busy={upperSchool.busy}
                disabled={school.busy}
                onClick={upperSchool.run}
              >
                Oberstufe
              </Button>
            </>
          )}
          {isDemo && (
            <Button size="sm" variant="soft" busy={exit.busy} onClick={exit.run}>
              Demo beenden
            </Button>
          )}
        </div>
      </SettingsRow>
      {message && <DataNotice {...message} />}
      {exit.error && <DataNotice kind="error" text={exit.error} />}
    </>
  );
}

function StorageRow() {
  const [text, setText] = useState('');
  async function measure() {
    const estimate = await navigator.storage?.estimate?.();
    setText(estimate ? storageText(estimate) : 'Nicht verfügbar');
  }

  return (
    <SettingsRow label="Speicherplatz" className="max-md:hidden">
      <div className="flex items-center gap-3">
        <span className="small" role="status">
          {text}
        </span>
        <Button size="sm" onClick={measure}>
          Prüfen
        </Button>
      </div>
    </SettingsRow>
  );
}

function RestartRow() {
  const setSettings = useAppStore((state) => state.setSettings);
  async function restart() {
    const isSure = await askToConfirm({
      title: 'Onboarding erneut starten?',
      text: 'Deine Daten (Fächer, Noten, Stundenplan) bleiben erhalten.',
      confirmLabel: 'Starten',
    });
    if (isSure) await setSettings({ onboarded: false });
  }

  return (
    <SettingsRow
      inline
      label="Onboarding erneut starten"
      hint="Zeigt den Einrichtungs-Assistenten noch einmal. Deine Daten bleiben erhalten."
    >
      <Button size="sm" onClick={restart}>
        Neu starten
      </Button>
    </SettingsRow>
  );
}

function ResetRow() {
  const isSignedIn = useAppStore((state) => state.authUser !== null);
  const [isLeaving, setIsLeaving] = useState(false);
  const { run, busy, error } = useAction(async () => {
    const isSure = await askToConfirm({
      title: 'Wirklich ALLE Daten zurücksetzen?',
      text: (await hasHeldChanges()) ? `${FOR_GOOD}\n\n${WITH_OTHERS}` : FOR_GOOD,
      confirmLabel: 'Alles löschen',
      danger: true,
    });
    if (!isSure) return;
    await clearLocalDatabase();
    await forgetHeldChanges();
    location.replace('/');
  });

  return (
    <SettingsRow
      inline
      label="Alles zurücksetzen"
      hint={error ?? 'Löscht ALLE lokalen Daten unwiderruflich.'}
    >
      <Button
        size="sm"
        variant="danger-soft"
        busy={busy}
        onClick={isSignedIn ? () => setIsLeaving(true) : run}
      >
        Zurücksetzen
      </Button>
      <SignOutDialog isReset open={isLeaving} onClose={() => setIsLeaving(false)} />
    </SettingsRow>
  );
}
