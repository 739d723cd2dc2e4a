import { SlidersHorizontal } from 'lucide-react';
import { useFeatureFlags } from '#/data/hooks/useFeatureFlags.ts';
import { AI_FEATURE_KEYS } from '#/data/model/featureFlags.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { Card } from '#/shell/kit/Card.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { SettingsSwitch } from '#/shell/kit/SettingsRow.tsx';
import { AI_FEATURE_LABELS } from './aiUsage.ts';

/**
 * The master switch does not change the single choices, so they apply again when it is switched on.
 */
export function AiPermissionsCard() {
  const flags = useFeatureFlags();
  const isMasterOn = useAppStore((state) => state.settings?.aiEnabled !== false);
  const choices = useAppStore((state) => state.settings?.aiFeatures);
  const { run: save, error } = useAction(useAppStore((state) => state.setSettings));

  return (
    <Card>
      <SectionHeader icon={<SlidersHorizontal />} title="Was die KI darf" />
      <SettingsSwitch
        label="KI-Funktionen nutzen"
        hint="Aus: alle KI-Knöpfe verschwinden aus der App. Deine Daten bleiben, es wird nur nichts mehr an die KI geschickt."
        checked={isMasterOn}
        disabled={!flags.ki}
        onChange={(aiEnabled) => void save({ aiEnabled })}
      />
      {AI_FEATURE_KEYS.map((key) => (
        <SettingsSwitch
          key={key}
          label={AI_FEATURE_LABELS[key]}
          hint={flags.ai[key] ? undefined : 'Gerade vom Betreiber abgeschaltet.'}
          checked={isMasterOn && choices?.[key] !== false}
          disabled={!isMasterOn || !flags.ai[key]}
          onChange={(isOn) => void save({ aiFeatures: { ...choices, [key]: isOn } })}
        />
      ))}
      {error && <Notice>{error}</Notice>}
      {!flags.ki && (
        <Notice kind="info">
          Die KI ist im Moment für alle abgeschaltet. Deine Einstellung hier bleibt gespeichert und
          gilt wieder, sobald sie zurück ist.
        </Notice>
      )}
    </Card>
  );
}
