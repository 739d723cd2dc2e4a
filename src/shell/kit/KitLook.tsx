/*
 * Holds the appearance settings of the kit page in local state and applies them whenever they
 * change. They start from the defaults and the address. After that each control patches one field,
 * which makes a new settings object and so runs the effect again. A choice made here is not
 * written back to the address.
 */
import { useEffect, useState } from 'react';
import { type AppSettings, DEFAULT_SETTINGS } from '#/data/settings.ts';
import { applyAppearance } from '#/settings/appearance.ts';
import { THEMES_IN_ORDER } from '#/settings/themes.ts';
import { PillChoice } from '#/shell/kit/PillChoice.tsx';

/** Chooses the look of the kit page. The address may bring one: `?colorTheme=forest&theme=dark`. */
export function KitLook() {
  // Later entries win: with `?theme=dark` the default theme gives way, while `id` comes last so
  // that the address can't replace it. The function runs only on mount.
  const [settings, setSettings] = useState<AppSettings>(() => ({
    ...DEFAULT_SETTINGS,
    ...Object.fromEntries(new URLSearchParams(location.search)),
    id: 'app',
  }));
  const change = (patch: Partial<AppSettings>) => setSettings({ ...settings, ...patch });

  // If `applyAppearance` returns a function, React runs it as cleanup before it applies the next
  // settings.
  useEffect(() => applyAppearance(settings), [settings]);

  return (
    <div className="flex flex-wrap items-center gap-x-4 gap-y-2">
      <select
        className="input w-auto"
        aria-label="Thema"
        value={settings.colorTheme}
        onChange={(event) => change({ colorTheme: event.target.value })}
      >
        {THEMES_IN_ORDER.map((theme) => (
          <option key={theme.id} value={theme.id}>
            {theme.name}
          </option>
        ))}
      </select>
      <PillChoice
        value={settings.theme}
        onChange={(theme) => change({ theme })}
        options={[
          { value: 'light', label: 'Hell' },
          { value: 'dark', label: 'Dunkel' },
          { value: 'auto', label: 'Auto' },
        ]}
      />
      <PillChoice
        value={settings.cardStyle}
        onChange={(cardStyle) => change({ cardStyle })}
        options={[
          { value: 'white', label: 'Karten weiß' },
          { value: 'tinted', label: 'getönt' },
          { value: 'colored', label: 'farbig' },
        ]}
      />
      <PillChoice
        value={settings.animationLevel}
        onChange={(animationLevel) => change({ animationLevel })}
        options={[
          { value: 'rich', label: 'Bewegt' },
          { value: 'minimal', label: 'Ruhig' },
        ]}
      />
    </div>
  );
}
