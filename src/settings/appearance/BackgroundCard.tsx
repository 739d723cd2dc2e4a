import { Image, Wallpaper } from 'lucide-react';
import { startTransition, useOptimistic } from 'react';
import type { AppSettings } from '#/data/model/settings.ts';
import { BACKGROUND_OPTIONS, type BackgroundOption } from '#/shell/appearance/backgrounds.ts';
import { LookPreview } from '#/shell/appearance/LookPreview.tsx';
import { LookTile } from '#/shell/appearance/LookTile.tsx';
import { useAppearanceState } from '#/shell/appearance/useAppearanceState.ts';
import { splitEmojis } from '#/shell/appearance/wallpapers.ts';
import { Card } from '#/shell/kit/Card.tsx';
import { PillSegmentedControl } from '#/shell/kit/PillSegmentedControl.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { SettingsRow } from '#/shell/kit/SettingsRow.tsx';
import { WallpaperPhotoRow } from './WallpaperPhotoRow.tsx';

const INTENSITIES: { value: AppSettings['bgIntensity']; label: string }[] = [
  { value: 'white', label: 'Weiß' },
  { value: 'light', label: 'Leicht' },
  { value: 'medium', label: 'Mittel' },
  { value: 'strong', label: 'Stark' },
];

/** The settings for the background of the pages and how strongly it shows. */
export function BackgroundCard() {
  const { current, intensity, photo, apply } = useAppearanceState();
  const { homeWallpaper } = current;
  const hasEmojis = homeWallpaper === 'emojiRings' || homeWallpaper === 'emojiGrid';

  return (
    <Card>
      <SectionHeader icon={<Wallpaper />} title="Hintergrund" />
      <p className="small">Liegt hinter allen Seiten, in deiner Farbe.</p>
      <div className="mt-3.5 mb-2.5 grid grid-cols-[repeat(auto-fill,minmax(80px,1fr))] justify-items-center gap-x-2 gap-y-3.5">
        {BACKGROUND_OPTIONS.map((option) => (
          <BackgroundTile key={option.label} option={option} />
        ))}
      </div>
      {hasEmojis && <EmojiRow />}
      {homeWallpaper === 'photo' && <WallpaperPhotoRow hasPhoto={photo !== null} />}
      <SettingsRow
        label="Stärke"
        hint="Wie kräftig Hintergrund, Muster und Leuchteffekte sind. Weiß = ganz ohne."
      >
        <PillSegmentedControl
          options={INTENSITIES}
          value={intensity}
          onChange={(bgIntensity) => void apply({ bgIntensity })}
        />
      </SettingsRow>
    </Card>
  );
}

function BackgroundTile({ option }: { option: BackgroundOption }) {
  const { current, dark, intensity, subjects, photo, isActiveBackground, apply } =
    useAppearanceState();
  const { label, bgPattern, homeWallpaper } = option;
  return (
    <LookTile
      name={label}
      active={isActiveBackground(option)}
      onClick={() => void apply({ bgPattern, homeWallpaper })}
    >
      <LookPreview
        look={{ ...current, bgPattern, homeWallpaper }}
        dark={dark}
        intensity={intensity}
        subjects={subjects}
        photo={photo}
        width={72}
        virtualWidth={180}
        virtualHeight={180}
        showCards={false}
      />
      {homeWallpaper === 'photo' && !photo && (
        <Image className="absolute inset-0 m-auto text-muted" aria-hidden="true" />
      )}
    </LookTile>
  );
}

function EmojiRow() {
  const { current, apply } = useAppearanceState();
  // Updates the field before the settings are stored, so that nothing typed meanwhile is lost.
  const [emojis, showEmojis] = useOptimistic(current.homeEmojis);

  function type(text: string) {
    const homeEmojis = splitEmojis(text).join('');
    startTransition(async () => {
      showEmojis(homeEmojis);
      await apply({ homeEmojis });
    });
  }

  return (
    <SettingsRow label="Emojis" hint="Bis zu drei, einfach eintippen.">
      <input
        className="input w-[160px] text-center"
        aria-label="Emojis für den Hintergrund"
        maxLength={24}
        value={emojis}
        onChange={(event) => type(event.target.value)}
      />
    </SettingsRow>
  );
}
