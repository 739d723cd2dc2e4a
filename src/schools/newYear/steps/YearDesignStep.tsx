/*
 * Lets the pupil pick a colour theme for the new school year, with a large preview beside the
 * tiles. A tap writes the theme's id into the answers, and from there it comes back as colorTheme
 * to mark the active tile and feed the preview.
 */
import { currentColorMode, DARK_SCHEME_QUERY } from '#/shell/appearance/appearance.ts';
import { resolveThemePalette } from '#/shell/appearance/palette.ts';
import { ThemeTile } from '#/shell/appearance/ThemeTile.tsx';
import { THEMES_IN_ORDER } from '#/shell/appearance/themes.ts';
import { useMediaQuery } from '#/shell/hooks/useMediaQuery.ts';
import { Marked, SetupFooter, SetupScreen } from '#/shell/setup/SetupScreen.tsx';
import type { YearWizard } from '../useYearWizard.ts';
import { ThemePreviewCard } from './ThemePreviewCard.tsx';

export function YearDesignStep({ answers: { colorTheme }, change, next }: YearWizard) {
  const isDeviceDark = useMediaQuery(DARK_SCHEME_QUERY);
  // Kept apart from the device's setting because the two can differ. The tiles follow the page,
  // the preview the device: on a dark device with a light page, the tiles are light and the
  // preview dark.
  const isPageDark = currentColorMode() === 'dark';
  // The key on the preview makes React build a new card for each theme instead of updating the old
  // one.
  return (
    <SetupScreen
      wide
      title={
        <>
          <Marked>Design</Marked> wählen
        </>
      }
      sub="Du kannst für jedes Schuljahr ein eigenes Design festlegen."
      footer={<SetupFooter next={next} />}
    >
      <div className="year-design">
        <ThemePreviewCard
          key={colorTheme}
          theme={resolveThemePalette(colorTheme, 0, isDeviceDark)}
          dark={isDeviceDark}
        />
        <div className="year-themes">
          {THEMES_IN_ORDER.map(({ id, name }) => (
            <ThemeTile
              key={id}
              title={name}
              palette={resolveThemePalette(id, 0, isPageDark)}
              dark={isPageDark}
              rainbow={id === 'rainbow'}
              active={id === colorTheme}
              onClick={() => change((current) => ({ ...current, colorTheme: id }))}
            />
          ))}
        </div>
      </div>
    </SetupScreen>
  );
}
