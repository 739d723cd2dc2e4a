import { renderToStaticMarkup } from 'react-dom/server';
import { LandingBackdrop } from '../frame/LandingBackdrop.tsx';
import { LandingHeader } from '../frame/LandingHeader.tsx';
import { LandingHero } from '../frame/LandingHero.tsx';

const nothing = () => {};

const NEW_VISITOR = {
  isLoggedIn: false,
  onStart: nothing,
  onLogin: nothing,
  onGoApp: nothing,
  onSection: nothing,
};

/** Runs in the build: header and hero as a new visitor sees them. */
export function renderFirstScreen(storeUrl: string | null): string {
  const demo = { run: nothing, busy: false, error: null };
  return renderToStaticMarkup(
    <div className="landing" id="first-screen">
      <LandingBackdrop />
      <LandingHeader {...NEW_VISITOR} />
      <main>
        <LandingHero {...NEW_VISITOR} invite={null} storeUrl={storeUrl} demo={demo} />
      </main>
    </div>,
  );
}
