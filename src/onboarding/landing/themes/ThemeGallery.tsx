import '../showcase/stage.css';
import './gallery.css';
import { ChevronLeft, ChevronRight, Palette } from 'lucide-react';
import { useState } from 'react';
import { classNames } from '#/shell/kit/classNames.ts';
import { useIsNear } from '../scrolling/useIsNear.ts';
import { type ScreenshotDevice, themeScreenshotPath } from '../showcase/screenshots.ts';
import { LandingThemeGlow } from './LandingThemeGlow.tsx';
import { LANDING_THEMES } from './landingThemes.ts';
import { useThemeGallery } from './useThemeGallery.ts';

export function ThemeGallery() {
  const { section, stage, glow, isGlowing, index, previousIndex, turn } = useThemeGallery();
  const [device] = useState<ScreenshotDevice>(() => (innerWidth < 640 ? 'iphone' : 'ipad'));
  const hasPictures = useIsNear(section);
  const theme = LANDING_THEMES[index];
  const rainbow = theme.id === 'rainbow' ? 'landing-rainbow' : undefined;
  const colors = {
    '--glow-primary': theme.primary,
    '--glow-secondary': theme.secondary,
    '--glow-accent': theme.accent,
  };

  return (
    <section ref={section} className="landing-gallery" id="themes-showcase" style={colors}>
      <div ref={glow} className="landing-glow" aria-hidden="true">
        {isGlowing && <LandingThemeGlow theme={theme} />}
      </div>
      <div ref={stage} className="landing-stage tone" style={{ '--tone': theme.primary }}>
        <span className="landing-pill">
          <Palette />
          17 von über 20 Themes<span>·</span>Live Notenansicht
        </span>
        <h2>
          <span>pultino in</span> <em className={rainbow}>{theme.name}</em>
        </h2>
        <div className={classNames('landing-device', rainbow)}>
          <button
            type="button"
            className="landing-gallery-turn"
            title="Vorheriges Theme (←)"
            aria-label="Vorheriges Theme"
            onClick={() => turn(-1)}
          >
            <ChevronLeft />
          </button>
          <div className={device === 'ipad' ? 'landing-tablet' : 'landing-phone'}>
            <div className="landing-screen">
              {hasPictures && (
                <Pictures device={device} index={index} previousIndex={previousIndex} />
              )}
            </div>
          </div>
          <button
            type="button"
            className="landing-gallery-turn"
            title="Nächstes Theme (→)"
            aria-label="Nächstes Theme"
            onClick={() => turn(1)}
          >
            <ChevronRight />
          </button>
        </div>
      </div>
    </section>
  );
}

/** The pictures of all themes, stacked: the current one fades in over the previous one. */
function Pictures(props: { device: ScreenshotDevice; index: number; previousIndex: number }) {
  const layers = { [props.previousIndex]: 'previous', [props.index]: 'current' };
  return LANDING_THEMES.map(({ id, name }, place) => (
    <img
      key={id}
      src={themeScreenshotPath(props.device, id)}
      alt={`pultino Notenansicht im Theme ${name}`}
      aria-hidden={place !== props.index}
      data-layer={layers[place]}
      decoding="async"
    />
  ));
}
