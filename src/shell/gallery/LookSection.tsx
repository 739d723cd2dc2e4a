/*
 * Keeps a set of appearance settings in local state and applies it to the page on every change.
 * The state starts from the defaults plus the parameters in the address. Both the address and the
 * selects go through withChoice, which accepts only values listed in CHOICES.
 */
import { useEffect, useState } from 'react';
import {
  type AppSettings,
  DEFAULT_SETTINGS,
  KeptSettings,
  RepairedSettings,
} from '#/data/model/settings.ts';
import { applyAppearance } from '../appearance/appearance.ts';
import { setLookOverride } from '../appearance/lookOverride.ts';
import { buildProfileLook } from '../appearance/profileLook.ts';
import { THEMES_IN_ORDER } from '../appearance/themes.ts';
import { FormField } from '../kit/FormField.tsx';
import { Section } from './Section.tsx';

const { entries } = RepairedSettings;

/**
 * Decides which selects appear, in what order, and which values are accepted. An undefined entry
 * shows up as the text "undefined" and still selects the real undefined.
 */
const CHOICES: { [Name in keyof AppSettings]?: readonly AppSettings[Name][] } = {
  colorTheme: [...THEMES_IN_ORDER.map(({ id }) => id), 'custom'],
  customHue: [0, 30, 60, 120, 180, 245, 300],
  theme: KeptSettings.entries.theme.wrapped.options,
  colorStyle: entries.colorStyle.options,
  cardStyle: entries.cardStyle.options,
  bgIntensity: entries.bgIntensity.options,
  bgPattern: entries.bgPattern.options,
  homeWallpaper: entries.homeWallpaper.options,
  cardTransparency: [undefined, 0, 40, 80],
  glassEffects: [true, false],
  coloredBars: [false, true],
  animationLevel: entries.animationLevel.options,
  fontScale: [0.9, 1, 1.1],
};

/** Most appearance settings. The address can set them, too: `?colorTheme=forest&theme=dark`. */
export function LookSection() {
  // Passed as a function, so the address is read only on mount. If a name occurs twice, the later
  // valid value wins.
  const [settings, setSettings] = useState(() =>
    [...new URLSearchParams(location.search)].reduce(
      (chosen, [name, text]) => withChoice(chosen, name, text),
      { ...DEFAULT_SETTINGS, id: 'app' } as AppSettings,
    ),
  );

  useEffect(() => {
    // Without a look override, the wallpaper would show the stored settings.
    setLookOverride({ ...buildProfileLook(settings, []), own: true });
    applyAppearance(settings);
    // Runs before each new override and on unmount, so the override does not outlive this section.
    return () => setLookOverride(null);
  }, [settings]);

  return (
    <Section title="Aussehen">
      <div className="grid grid-cols-[repeat(auto-fill,minmax(8.25rem,1fr))] gap-3 xl:grid-cols-7">
        {Object.entries(CHOICES).map(([name, values]) => (
          <FormField key={name} label={name}>
            <select
              className="input"
              value={String(settings[name as keyof AppSettings])}
              onChange={(event) => setSettings(withChoice(settings, name, event.target.value))}
            >
              {values.map(String).map((text) => (
                <option key={text}>{text}</option>
              ))}
            </select>
          </FormField>
        ))}
      </div>
    </Section>
  );
}

/**
 * Matches by text, because selects and the address deliver strings, but stores the listed value:
 * "40" for cardTransparency is found at index 2 and becomes the number 40.
 */
function withChoice(settings: AppSettings, name: string, text: string): AppSettings {
  const values: readonly unknown[] = CHOICES[name as keyof AppSettings] ?? [];
  const index = values.map(String).indexOf(text);
  // An unknown value returns the same object, so nothing changes.
  return index < 0 ? settings : { ...settings, [name]: values[index] };
}
