import './backdrop.css';
import { LANDING_BACKDROPS, LANDING_DEFAULT_BACKDROP } from './backdrops.ts';

/** `step` is the showcase's, and null outside the showcase. */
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
