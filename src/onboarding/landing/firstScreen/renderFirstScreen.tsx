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
export function renderFirstScreen(env: Record<string, string | undefined>): string {
  const demo = { run: nothing, busy: false, error: null };
  return renderToStaticMarkup(
    <div className="landing" id="first-screen">
      <LandingBackdrop />
      <LandingHeader {...NEW_VISITOR} />
      <main>
        <LandingHero
          {...NEW_VISITOR}
          invite={null}
          storeUrl={env.VITE_APP_STORE_URL || null}
          hasAndroidDownload={env.VITE_ANDROID_DOWNLOAD === 'true'}
          demo={demo}
        />
      </main>
    </div>,
  );
}
