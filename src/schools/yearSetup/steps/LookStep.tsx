import './lookStep.css';
import { Check } from 'lucide-react';
import { useState } from 'react';
import { currentColorMode } from '#/shell/appearance/appearance.ts';
import {
  BACKGROUND_OPTIONS,
  type ChosenLook,
  isCurrentBackground,
  isCurrentLook,
  LOOK_PRESETS,
  type Look,
} from '#/shell/appearance/backgrounds.ts';
import { LookPreview, type LookPreviewProps, TILE_VIEW } from '#/shell/appearance/LookPreview.tsx';
import { LookTile } from '#/shell/appearance/LookTile.tsx';
import { resolveThemePalette } from '#/shell/appearance/palette.ts';
import { THEMES_IN_ORDER } from '#/shell/appearance/themes.ts';
import type { WallpaperSubject } from '#/shell/appearance/wallpapers.ts';
import { Card } from '#/shell/kit/Card.tsx';
import { FormField } from '#/shell/kit/FormField.tsx';
import { onAccentColor } from '#/shell/setup/onAccent.ts';
import { SetupOption } from '#/shell/setup/SetupOption.tsx';
import { bringIntoView, Marked, SetupFooter, SetupScreen } from '#/shell/setup/SetupScreen.tsx';
import type { YearSetup } from '../yearSteps.ts';

const OFFERED_BACKGROUNDS = BACKGROUND_OPTIONS.filter(
  ({ homeWallpaper }) => homeWallpaper !== 'photo',
);

export function LookStep({ answers: look, change, next }: YearSetup) {
  const { subjects } = look;
  const dark = currentColorMode() === 'dark';
  const onChange = (patch: Partial<ChosenLook>) => change((current) => ({ ...current, ...patch }));
  const [isMixing, setIsMixing] = useState(false);
  const theme = THEMES_IN_ORDER.find(({ id }) => id === look.colorTheme);
  const background = BACKGROUND_OPTIONS.find((option) => isCurrentBackground(option, look));

  function pick({ colorTheme, bgPattern, homeWallpaper, homeEmojis }: Look) {
    onChange({ colorTheme, bgPattern, homeWallpaper, ...(homeEmojis && { homeEmojis }) });
  }

  return (
    <SetupScreen
      wide
      title={
        <>
          Wähl deinen <Marked>Look</Marked>
        </>
      }
      sub="Farbe und Hintergrund der App. Jederzeit änderbar unter Einstellungen → Erscheinung."
      footer={<SetupFooter next={next} />}
    >
      <div className="look-step-tiles">
        {LOOK_PRESETS.map((preset) => (
          <LookTile
            key={preset.name}
            name={preset.name}
            active={isCurrentLook(preset, look)}
            onClick={() => pick(preset)}
          >
            <Miniature look={preset} dark={dark} subjects={subjects} {...TILE_VIEW} />
          </LookTile>
        ))}
      </div>
      <SetupOption
        className="mt-3"
        title="Selbst mischen"
        sub={`${theme?.name ?? 'Farbe'} · ${background?.label ?? 'Hintergrund'}`}
        expanded={isMixing}
        onClick={() => setIsMixing(!isMixing)}
      />
      {isMixing && <MixPanel look={look} dark={dark} subjects={subjects} onChange={onChange} />}
    </SetupScreen>
  );
}

interface MixPanelProps {
  look: ChosenLook;
  dark: boolean;
  subjects: WallpaperSubject[];
  onChange: (patch: Partial<ChosenLook>) => void;
}

function MixPanel({ look, dark, subjects, onChange }: MixPanelProps) {
  return (
    <Card className="grid grid-cols-1 gap-3.5">
      <FormField label="Farbe">
        <div
          ref={bringIntoView}
          className="my-1.5 grid grid-cols-[repeat(auto-fill,minmax(76px,1fr))] gap-x-1 gap-y-3"
        >
          {THEMES_IN_ORDER.map(({ id, name, primary }) => (
            <button
              key={id}
              type="button"
              className="grid content-start justify-items-center gap-1 text-second text-xs"
              aria-pressed={id === look.colorTheme}
              onClick={() => onChange({ colorTheme: id })}
            >
              <i
                className="grid size-(--tap) place-items-center rounded-full ring-1 ring-line"
                style={{ background: primary, color: onAccentColor(primary) }}
              >
                {id === look.colorTheme && <Check aria-hidden="true" />}
              </i>
              {name}
            </button>
          ))}
        </div>
      </FormField>
      <FormField
        label="Hintergrund"
        hint="Ein eigenes Foto und die Emojis wählst du später in den Einstellungen."
      >
        <div className="look-step-tiles my-1.5">
          {OFFERED_BACKGROUNDS.map(({ label, ...background }) => (
            <LookTile
              key={label}
              name={label}
              active={isCurrentBackground(background, look)}
              onClick={() => onChange(background)}
            >
              <Miniature
                look={{ ...look, ...background }}
                dark={dark}
                subjects={subjects}
                width={72}
                virtualWidth={180}
                virtualHeight={180}
                showCards={false}
              />
            </LookTile>
          ))}
        </div>
      </FormField>
    </Card>
  );
}

type MiniatureProps = Omit<LookPreviewProps, 'look' | 'intensity' | 'photo'> & { look: ChosenLook };

function Miniature({ look, ...rest }: MiniatureProps) {
  const palette = resolveThemePalette(look.colorTheme, 0, rest.dark);
  return <LookPreview {...rest} look={{ ...look, palette }} intensity="medium" photo={null} />;
}
