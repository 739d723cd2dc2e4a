import { SlidersHorizontal } from 'lucide-react';
import { useState } from 'react';
import type { AbsenceSettings } from '#/data/model/settings.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { Card } from '#/shell/kit/Card.tsx';
import { PillSegmentedControl } from '#/shell/kit/PillSegmentedControl.tsx';
import { SaveFailure } from '#/shell/kit/SaveFailure.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { SettingsRow } from '#/shell/kit/SettingsRow.tsx';
import { useAbsenceSettings } from './useAbsenceSettings.ts';

const MAX_DEADLINE_DAYS = 30;

const UNIT_OPTIONS: { value: AbsenceSettings['unit']; label: string }[] = [
  { value: 'auto', label: 'Automatisch' },
  { value: 'days', label: 'Tage' },
  { value: 'hours', label: 'Stunden' },
];

const FROM_OPTIONS: { value: AbsenceSettings['excuseDeadlineFrom']; label: string }[] = [
  { value: 'first', label: 'Erstem Fehltag' },
  { value: 'last', label: 'Letztem Fehltag' },
];

const DEADLINE_HINTS: Record<AbsenceSettings['excuseDeadlineFrom'], string> = {
  first: 'Schultage nach deinem ersten Fehltag. 0 = keine Frist.',
  last: 'Schultage nach deinem letzten Fehltag. 0 = keine Frist.',
};

/** The settings for how absences are counted and when their excuse is due. */
export function AbsenceRulesCard() {
  const settings = useAbsenceSettings();
  const setSettings = useAppStore((state) => state.setSettings);
  const { run: change, error } = useAction((patch: Partial<AbsenceSettings>) =>
    setSettings({ absences: { ...settings, ...patch } }),
  );

  return (
    <Card delay={0.12}>
      <SectionHeader icon={<SlidersHorizontal />} title="Einstellungen" />
      <SaveFailure error={error} />
      <SettingsRow
        label="Zählweise"
        hint="„Automatisch“ zählt in der Oberstufe Fehlstunden pro Fach, sonst Fehltage."
      >
        <PillSegmentedControl
          options={UNIT_OPTIONS}
          value={settings.unit}
          onChange={(unit) => change({ unit })}
        />
      </SettingsRow>
      <SettingsRow
        label="Frist zählt ab"
        hint="Ab wann die Schultage bis zur Entschuldigung gezählt werden."
      >
        <PillSegmentedControl
          options={FROM_OPTIONS}
          value={settings.excuseDeadlineFrom}
          onChange={(excuseDeadlineFrom) => change({ excuseDeadlineFrom })}
        />
      </SettingsRow>
      <SettingsRow
        inline
        label="Frist für die Entschuldigung"
        hint={DEADLINE_HINTS[settings.excuseDeadlineFrom]}
      >
        <DeadlineInput
          days={settings.excuseDeadlineSchoolDays}
          onChange={(excuseDeadlineSchoolDays) => change({ excuseDeadlineSchoolDays })}
        />
      </SettingsRow>
    </Card>
  );
}

function DeadlineInput({ days, onChange }: { days: number; onChange: (days: number) => void }) {
  // Lets the field be empty while the pupil types, and show each digit before it is stored.
  const [typed, setTyped] = useState<string | null>(null);

  function type(text: string) {
    const clamped = Math.min(MAX_DEADLINE_DAYS, Math.max(0, Math.round(Number(text)) || 0));
    setTyped(text && String(clamped));
    onChange(clamped);
  }

  return (
    <input
      className="input num w-20 shrink-0 text-center"
      type="number"
      inputMode="numeric"
      aria-label="Frist für die Entschuldigung"
      min={0}
      max={MAX_DEADLINE_DAYS}
      value={typed ?? days}
      onChange={({ target }) => type(target.value)}
      onBlur={() => setTyped(null)}
    />
  );
}
