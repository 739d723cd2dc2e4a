import { Palette } from 'lucide-react';
import { useState } from 'react';
import type { AppSettings } from '#/data/model/settings.ts';
import { buildCustomTheme } from '#/shell/appearance/palette.ts';
import { ThemeTile } from '#/shell/appearance/ThemeTile.tsx';
import { DARK_MONO_PRESET, THEMES_IN_ORDER } from '#/shell/appearance/themes.ts';
import { useAppearanceState } from '#/shell/appearance/useAppearanceState.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { PillSegmentedControl } from '#/shell/kit/PillSegmentedControl.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { SettingsRow } from '#/shell/kit/SettingsRow.tsx';
import { CustomHuePanel } from './CustomHuePanel.tsx';
import { ThemeStrip } from './ThemeStrip.tsx';

const MODES: { value: AppSettings['theme']; label: string }[] = [
  { value: 'light', label: 'Hell' },
  { value: 'dark', label: 'Dunkel' },
  { value: 'auto', label: 'Auto' },
];

const COLOR_STYLES: { value: AppSettings['colorStyle']; label: string }[] = [
  { value: 'pastel', label: 'Pastell' },
  { value: 'normal', label: 'Normal' },
  { value: 'neon', label: 'Neon' },
];

/** The settings for light or dark mode, the colour theme and the colour style. */
export function ColorCard() {
  const { settings, apply } = useAppearanceState();
  const [showsAll, setShowsAll] = useState(false);
  // The hue that the pupil is dragging; it is stored on release.
  const [draggedHue, setDraggedHue] = useState<number | null>(null);
  const hue = draggedHue ?? settings.customHue;

  async function saveHue() {
    if (draggedHue === null) return;
    await apply({ colorTheme: 'custom', customHue: draggedHue });
    setDraggedHue(null);
  }

  return (
    <Card>
      <SectionHeader
        icon={<Palette />}
        title="Farbe"
        right={
          <Button variant="soft" size="sm" onClick={() => setShowsAll(!showsAll)}>
            {showsAll ? 'Als Leiste' : 'Alle anzeigen'}
          </Button>
        }
      />
      <SettingsRow label="Hell oder dunkel" hint="Auto folgt deinem Gerät.">
        <PillSegmentedControl
          options={MODES}
          value={settings.theme}
          onChange={(theme) => void apply({ theme })}
        />
      </SettingsRow>
      <p className="small">
        {showsAll
          ? 'Alle Designs auf einen Blick.'
          : 'Jede Kachel zeigt das echte Design. Ziehen mit Maus oder Wischen zum Scrollen.'}
      </p>
      {showsAll ? (
        <div className="mt-3 mb-3.5 grid grid-cols-2 gap-x-3 gap-y-3.5 sm:grid-cols-3 min-[1100px]:grid-cols-4">
          <ThemeTiles hue={hue} />
        </div>
      ) : (
        <ThemeStrip>
          <ThemeTiles hue={hue} />
        </ThemeStrip>
      )}
      {settings.colorTheme === 'custom' && (
        <CustomHuePanel hue={hue} onDrag={setDraggedHue} onRelease={saveHue} />
      )}
      <ColorStyleRow />
    </Card>
  );
}

function ColorStyleRow() {
  const { colorStyle, apply } = useAppearanceState();
  return (
    <SettingsRow label="Farbcharakter" hint="Sanft und gedeckt oder knallig leuchtend.">
      <PillSegmentedControl
        options={COLOR_STYLES}
        value={colorStyle}
        onChange={(style) => void apply({ colorStyle: style })}
      />
    </SettingsRow>
  );
}

function ThemeTiles({ hue }: { hue: number }) {
  const { settings, dark, apply } = useAppearanceState();
  return (
    <>
      {THEMES_IN_ORDER.map((preset) => (
        <ThemeTile
          key={preset.id}
          palette={preset.id === 'mono' && dark ? DARK_MONO_PRESET : preset}
          dark={dark}
          active={settings.colorTheme === preset.id}
          title={preset.name}
          rainbow={preset.id === 'rainbow'}
          onClick={() => void apply({ colorTheme: preset.id })}
        />
      ))}
      <ThemeTile
        palette={buildCustomTheme(hue)}
        dark={dark}
        active={settings.colorTheme === 'custom'}
        title="Eigene Farbe"
        onClick={() => void apply({ colorTheme: 'custom', customHue: hue })}
      />
    </>
  );
}
