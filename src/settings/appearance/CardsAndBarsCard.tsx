import { PanelTop } from 'lucide-react';
import type { AppSettings } from '#/data/model/settings.ts';
import { useAppearanceState } from '#/shell/appearance/useAppearanceState.ts';
import { Card } from '#/shell/kit/Card.tsx';
import { PillSegmentedControl } from '#/shell/kit/PillSegmentedControl.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { SettingsRow, SettingsSwitch } from '#/shell/kit/SettingsRow.tsx';
import { TransparencyControl } from './TransparencyControl.tsx';

const CARD_STYLES: { value: AppSettings['cardStyle']; label: string }[] = [
  { value: 'white', label: 'Neutral' },
  { value: 'tinted', label: 'Getönt' },
  { value: 'colored', label: 'Farbig' },
];

export function CardsAndBarsCard() {
  const { settings, current, apply } = useAppearanceState();
  const hasBackground = current.bgPattern !== 'none' || current.homeWallpaper !== 'none';

  return (
    <Card>
      <SectionHeader icon={<PanelTop />} title="Karten & Leisten" />
      <SettingsRow label="Karten" hint="Wie stark die Karten deine Farbe annehmen.">
        <PillSegmentedControl
          options={CARD_STYLES}
          value={settings.cardStyle ?? 'tinted'}
          onChange={(cardStyle) => void apply({ cardStyle })}
        />
      </SettingsRow>
      <TransparencyControl solid={hasBackground} />
      <SettingsSwitch
        label="Farbige Leisten"
        hint="Navigation oben und Schnellerfassung unten in deiner Farbe."
        checked={settings.coloredBars ?? false}
        onChange={(coloredBars) => void apply({ coloredBars })}
      />
    </Card>
  );
}
