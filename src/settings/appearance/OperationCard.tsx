import { SlidersHorizontal } from 'lucide-react';
import { startTransition, useOptimistic } from 'react';
import type { AppSettings } from '#/data/model/settings.ts';
import { useAppearanceState } from '#/shell/appearance/useAppearanceState.ts';
import { Card } from '#/shell/kit/Card.tsx';
import { PillSegmentedControl } from '#/shell/kit/PillSegmentedControl.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { SettingsRow, SettingsSwitch } from '#/shell/kit/SettingsRow.tsx';

const FONT_SCALES = [0.9, 1, 1.1];

const GREETING_STYLES: { value: AppSettings['dashboardGreetingStyle']; label: string }[] = [
  { value: 'casual', label: 'Locker' },
  { value: 'formal', label: 'Formell' },
  { value: 'fun', label: 'Lustig' },
];

export function OperationCard() {
  const { settings, apply } = useAppearanceState();
  return (
    <Card>
      <SectionHeader icon={<SlidersHorizontal />} title="Bedienung" />
      <SettingsRow label="Schriftgröße" hint="Gilt für die ganze App.">
        <FontSizeSlider />
      </SettingsRow>
      <SettingsSwitch
        label="Bewegung"
        hint="Aus = keine Flug-, Wisch- und Aufklapp-Effekte, nur noch sanftes Ein- und Ausblenden."
        checked={settings.animationLevel === 'rich'}
        onChange={(isOn) => void apply({ animationLevel: isOn ? 'rich' : 'minimal' })}
      />
      <SettingsSwitch
        label="Konfetti bei guten Noten"
        hint="Bei Note 1/2, ab 12 Punkten in der Oberstufe."
        checked={settings.confettiOnGood}
        onChange={(confettiOnGood) => void apply({ confettiOnGood })}
      />
      <SettingsRow label="Begrüßungsstil" hint="Wie soll dich die Heute-Seite ansprechen?">
        <PillSegmentedControl
          options={GREETING_STYLES}
          value={settings.dashboardGreetingStyle}
          onChange={(dashboardGreetingStyle) => void apply({ dashboardGreetingStyle })}
        />
      </SettingsRow>
      <p className="small">
        Hat dein Gerät „Bewegung reduzieren“ aktiviert, schalten wir sie automatisch ab – egal was
        hier steht.
      </p>
    </Card>
  );
}

function FontSizeSlider() {
  const { settings, apply } = useAppearanceState();
  // Moves the thumb before the settings are stored, or it would jump back under the finger.
  const [fontScale, showFontScale] = useOptimistic(settings.fontScale);

  function choose(position: number) {
    startTransition(async () => {
      showFontScale(FONT_SCALES[position]);
      await apply({ fontScale: FONT_SCALES[position] });
    });
  }

  return (
    // Sizes are in px, because the slider must not move while it changes the font size.
    <div className="flex w-[200px] items-center gap-[12px] font-bold text-[13px]">
      <span aria-hidden="true">A</span>
      <input
        type="range"
        className="range"
        aria-label="Schriftgröße"
        aria-valuetext={`${Math.round(fontScale * 100)} Prozent`}
        min={0}
        max={FONT_SCALES.length - 1}
        value={Math.max(0, FONT_SCALES.indexOf(fontScale))}
        onChange={(event) => choose(event.target.valueAsNumber)}
      />
      <span className="text-[21px]" aria-hidden="true">
        A
      </span>
    </div>
  );
}
