import type { LandingTheme } from './landingThemes.ts';

/** `x` and `y` are in percent of the viewport. */
type Orb = [color: string, opacity: number, x: number, y: number];

const RAINBOW_ORBS: Orb[] = [
  ['#f97316', 0.8, 0, 0],
  ['#eab308', 0.75, 50, -14],
  ['#10b981', 0.7, 104, 22],
  ['#06b6d4', 0.7, 102, 90],
  ['#6366f1', 0.75, 50, 112],
  ['#a855f7', 0.7, -2, 88],
];

export function LandingThemeGlow({ theme }: { theme: LandingTheme }) {
  const isRainbow = theme.id === 'rainbow';
  const orbs: Orb[] = isRainbow
    ? RAINBOW_ORBS
    : [
        [theme.primary, 0.8, 50, -12],
        [theme.secondary, 0.65, 2, 26],
        [theme.accent, 0.6, 98, 26],
      ];

  return (
    <div className={isRainbow ? 'landing-rainbow' : undefined}>
      {orbs.map(([color, opacity, x, y]) => (
        <i
          key={`${x} ${y}`}
          style={{ '--orb-color': color, '--orb-opacity': opacity, '--x': `${x}%`, '--y': `${y}%` }}
        />
      ))}
    </div>
  );
}
