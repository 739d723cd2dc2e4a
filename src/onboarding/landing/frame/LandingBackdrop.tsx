import './backdrop.css';

interface BackdropPalette {
  bg: string;
  orbs: [string, string, string, string];
}

const LANDING_DEFAULT_BACKDROP: BackdropPalette = {
  bg: '#faf9f6',
  orbs: ['#bae6fd', '#e9d5ff', '#fef3c7', '#d1fae5'],
};

/** One palette for each of `SHOWCASE_PAGES`, the app pages that the landing page previews. */
const LANDING_BACKDROPS: BackdropPalette[] = [
  { bg: '#f4faff', orbs: ['#bae6fd', '#e0f2fe', '#dbeafe', '#e0f7fa'] },
  { bg: '#fdfbf7', orbs: ['#fef3c7', '#fed7aa', '#fde68a', '#e0e7ff'] },
  { bg: '#f5f9ff', orbs: ['#bfdbfe', '#bbf7d0', '#dbeafe', '#a7f3d0'] },
  { bg: '#faf7fd', orbs: ['#e9d5ff', '#f5d0fe', '#f3e8ff', '#ede9fe'] },
  { bg: '#fdf7f8', orbs: ['#fecdd3', '#fce7f3', '#ffe4e6', '#ffedd5'] },
];

/** `step` is the position in `SHOWCASE_PAGES` of the page previewed; null outside the previews. */
export function LandingBackdrop({ step = null }: { step?: number | null }) {
  const { bg, orbs } = step === null ? LANDING_DEFAULT_BACKDROP : LANDING_BACKDROPS[step];
  return (
    <div className="landing-backdrop" style={{ backgroundColor: bg }} aria-hidden="true">
      <i style={{ backgroundColor: orbs[0] }} />
      <i style={{ backgroundColor: orbs[1] }} />
      <i style={{ backgroundColor: orbs[2] }} />
      <i style={{ backgroundColor: orbs[3] }} />
    </div>
  );
}
