/*
 * Draws a small, purely decorative page from a theme's colours, hidden from screen readers. The
 * card spreads the palette over a header row, a grade box, a bar chart and three list rows, and
 * PreviewRow picks a readable ink for the badges.
 */
import type { ThemePreset } from '#/shell/appearance/themes.ts';
import { onAccentColor } from '#/shell/setup/onAccent.ts';

/**
 * Percentages of the chart's height. They also serve as React keys, so no value may occur twice.
 * Bars alternate in colour: 42 is primary, 68 secondary.
 */
const BAR_HEIGHTS = [42, 68, 50, 88, 60, 76];

/** A miniature home page in the colours of a theme. */
export function ThemePreviewCard({ theme, dark }: { theme: ThemePreset; dark: boolean }) {
  const { primary, primaryDeep, secondary, accent, gradientFrom, gradientTo } = theme;
  const gradient = `linear-gradient(135deg, ${gradientFrom}, ${gradientTo})`;
  // A light card passes undefined for data-dark, because React would otherwise write the attribute
  // out as "false".
  return (
    <div
      className="year-preview"
      aria-hidden="true"
      data-dark={dark || undefined}
      style={{ '--start': theme.bgStart, '--end': theme.bgEnd }}
    >
      <div className="col-span-2 mb-1">
        <PreviewRow fill={gradient} ink={onAccentColor(gradientTo)} badge="+ Note" />
      </div>
      <div className="year-preview-box">
        <i className="w-1/2" />
        <b style={{ color: dark ? secondary : primaryDeep }}>2,1</b>
        <i style={{ background: primary, opacity: dark ? 0.45 : 0.25 }} />
      </div>
      <div className="year-preview-box grid-flow-col items-end">
        {BAR_HEIGHTS.map((height, index) => (
          <i
            key={height}
            style={{ height: `${height}%`, background: index % 2 ? secondary : primary }}
          />
        ))}
      </div>
      <div className="year-preview-box col-span-2">
        <PreviewRow fill={primary} badge="2" />
        <PreviewRow fill={secondary} badge="1" />
        <PreviewRow fill={accent} badge="3" />
      </div>
    </div>
  );
}

interface PreviewRowProps {
  fill: string;
  ink?: string;
  badge: string;
}

/**
 * The default ink is worked out from fill, which must then be a plain colour. The gradient row
 * passes its own ink, taken from the gradient's end colour, where the badge sits.
 */
function PreviewRow({ fill, ink = onAccentColor(fill), badge }: PreviewRowProps) {
  return (
    <div className="year-preview-row">
      <i style={{ background: fill }} />
      <i className="w-2/5" />
      <b style={{ background: fill, color: ink }}>{badge}</b>
    </div>
  );
}
