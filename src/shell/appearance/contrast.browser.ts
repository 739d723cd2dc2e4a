import { expect, test } from 'vitest';
import { openStyledPage } from '#/testing/browser.ts';
import { type PaletteChoice, themeProperties } from './palette.ts';
import { THEMES_IN_ORDER } from './themes.ts';

/** The minimum contrasts: text needs more than controls, which only have to be recognised. */
const TEXT = 4.5;
const CONTROL = 3;

/** The layers under a text or control, from back to front. */
const PAGE = ['--theme-bg-end'];
const CARD = [...PAGE, '--card-bg'];
const WELL = [...CARD, '--well'];
const SHEET = ['--sheet-bg'];
const BAR = ['--theme-bg-start', '--bar-bg'];

/** Subject colours that are each hard to read on some background. */
const SUBJECT_COLORS = ['#ffff00', '#f59e0b', '#84cc16', '#0ea5e9', '#6d28d9', '#1e293b'];

/** The colours of avatars: steps around the colour wheel, starting at the theme's colour. */
const FACES = Array.from({ length: 8 }, (_, step) => `--turn: ${45 * step}`);

interface Pair {
  minimum: number;
  ground: string[];
  /** A custom property or a colour. */
  front: string;
}

const INITIALS = pairs(TEXT, [['--tone-fill']], ['white']);

const PAIRS: Pair[] = [
  ...pairs(
    TEXT,
    [PAGE, CARD, WELL, SHEET],
    ['--text-strong', '--text', '--text-2', '--text-muted', '--accent-text', '--tone-text'],
  ),
  ...pairs(
    TEXT,
    [
      [...CARD, '--accent-soft'],
      [...SHEET, '--accent-soft'],
    ],
    ['--accent-text'],
  ),
  ...pairs(
    TEXT,
    [
      [...CARD, '--tone-soft'],
      [...SHEET, '--tone-soft'],
    ],
    ['--tone-text'],
  ),
  ...pairs(TEXT, [['--accent-fill']], ['--accent-ink']),
  ...pairs(TEXT, [CARD, SHEET], ['--good-text', '--warn-text', '--bad-text']),
  ...INITIALS,
  ...pairs(TEXT, [['--bad-fill']], ['white']),
  ...pairs(TEXT, [BAR], ['--bar-ink']),
  ...pairs(TEXT, [[...BAR, '--bar-on-bg']], ['--bar-on-ink']),
  ...pairs(CONTROL, [PAGE, CARD, SHEET], ['--line-control', '--accent-mark', '--tone-mark']),
  ...pairs(CONTROL, [['--accent-mark']], ['--accent-knob']),
  ...pairs(CONTROL, [['--tone-tile'], ['--good-fill']], ['white']),
];

const THEMES: Pick<PaletteChoice, 'themeId' | 'customHue'>[] = [
  ...THEMES_IN_ORDER.map(({ id }) => ({ themeId: id })),
  ...Array.from({ length: 12 }, (_, step) => ({ themeId: 'custom', customHue: 30 * step })),
];

const STYLES: Omit<PaletteChoice, 'themeId' | 'mode'>[] = [
  { cardStyle: 'tinted', colorStyle: 'normal', intensity: 'medium' },
  { cardStyle: 'white', colorStyle: 'pastel', intensity: 'white' },
  // The strongest colours that the settings allow.
  { cardStyle: 'colored', colorStyle: 'neon', intensity: 'strong' },
];

test.each([
  ['a browser', SUBJECT_COLORS, () => {}],
  // Without the first and the last colour: older browsers cannot make these extremes readable, and
  // the app itself gives them to no subject.
  ['an older browser', SUBJECT_COLORS.slice(1, -1), removeCalculatedColors],
])(
  'in %s, everything can be read in every theme, light and dark',
  async (_case, subjectColors, prepare) => {
    const page = await openStyledPage();
    await page.evaluate(prepare);
    const tones = subjectColors.map((color) => `--tone: ${color}`);
    const weak: string[] = [];

    for (const theme of THEMES) {
      for (const mode of ['light', 'dark'] as const) {
        for (const style of STYLES) {
          const { properties } = themeProperties({ ...theme, mode, ...style });
          const look = { properties, mode, intensity: style.intensity, bars: barsOf(style) };
          const found = [
            ...(await page.evaluate(findWeakPairs, { look, pairs: PAIRS, tones })),
            ...(await page.evaluate(findWeakPairs, { look, pairs: INITIALS, tones: FACES })),
          ];
          const name = `${theme.customHue ?? theme.themeId} ${mode} ${style.colorStyle}`;
          weak.push(...found.map((pair) => `${name}: ${pair}`));
        }
      }
    }
    expect(weak).toEqual([]);
  },
);

function pairs(minimum: number, grounds: string[][], fronts: string[]): Pair[] {
  return grounds.flatMap((ground) => fronts.map((front) => ({ minimum, ground, front })));
}

function barsOf(style: (typeof STYLES)[number]): string {
  return style.cardStyle === 'colored' ? 'colored' : 'plain';
}

/** Shows the page as in browsers that cannot calculate colours. Runs in the page. */
function removeCalculatedColors(): void {
  const rule = [...document.styleSheets]
    .flatMap((sheet) => [...sheet.cssRules])
    .find(
      (rule) => rule instanceof CSSSupportsRule && rule.conditionText.includes('from red calc'),
    );
  const sheet = rule?.parentStyleSheet;
  if (!rule || !sheet) throw new Error('The page calculates no colours');
  sheet.deleteRule([...sheet.cssRules].indexOf(rule));
}

interface Look {
  properties: Record<string, string>;
  mode: string;
  intensity: string;
  bars: string;
}

/** Runs in the page, where the stylesheet derives the colours. Cannot use the rest of this file. */
function findWeakPairs(input: { look: Look; pairs: Pair[]; tones: string[] }): string[] {
  const { look, pairs, tones } = input;
  const root = document.documentElement;
  Object.assign(root.dataset, { mode: look.mode, bgIntensity: look.intensity, bars: look.bars });
  for (const [name, value] of Object.entries(look.properties)) root.style.setProperty(name, value);

  const probe = document.body.appendChild(document.createElement('i'));
  probe.className = 'avatar tone';
  const canvas = new OffscreenCanvas(1, 1).getContext('2d', { willReadFrequently: true });
  if (!canvas) throw new Error('No canvas');

  const colors = new Map<string, string>();
  const isToned = ({ ground, front }: Pair) => [...ground, front].join().includes('--tone');
  const weak = tones.flatMap((tone, index) => {
    probe.style.cssText = tone;
    colors.clear();
    // Pairs without a tone are the same for every tone.
    return pairs
      .filter((pair) => index === 0 || isToned(pair))
      .filter(({ minimum, ground, front }) => contrast(ground, front) < minimum)
      .map(({ ground, front }) => `${front} on ${ground.join(' + ')} (${tone})`);
  });
  probe.remove();
  return weak;

  function contrast(ground: string[], front: string): number {
    const behind = luminance(ground);
    const before = luminance([...ground, front]);
    return (Math.max(behind, before) + 0.05) / (Math.min(behind, before) + 0.05);
  }

  function colorOf(layer: string): string {
    const known = colors.get(layer);
    if (known) return known;
    probe.style.color = layer.startsWith('--') ? `var(${layer})` : layer;
    const { color } = getComputedStyle(probe);
    colors.set(layer, color);
    return color;
  }

  /** The luminance of the layers when painted over each other. */
  function luminance(layers: string[]): number {
    if (!canvas) return 0;
    for (const layer of layers) {
      canvas.fillStyle = colorOf(layer);
      canvas.fillRect(0, 0, 1, 1);
    }
    const [red, green, blue] = Array.from(canvas.getImageData(0, 0, 1, 1).data, (channel) => {
      const share = channel / 255;
      return share <= 0.03928 ? share / 12.92 : ((share + 0.055) / 1.055) ** 2.4;
    });
    return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
  }
}
