import { renderToString } from 'react-dom/server';
import { themeProperties } from '#/shell/appearance/palette.ts';
import { LandingBackdrop } from '../frame/LandingBackdrop.tsx';
import { LandingHeader } from '../frame/LandingHeader.tsx';
import { LandingHero } from '../frame/LandingHero.tsx';

const nothing = () => {};

const NEW_VISITOR = {
  isLoggedIn: false,
  onStart: nothing,
  onLogin: nothing,
  onDemo: async () => {},
  onGoApp: nothing,
  onSection: nothing,
};

/** Runs in the build. Returns what a new visitor first sees, and the colours of the page. */
export function renderFirstScreen(env: Record<string, string | undefined>) {
  const { properties } = themeProperties({
    themeId: 'ocean',
    mode: 'light',
    intensity: 'medium',
    colorStyle: 'normal',
    cardStyle: 'tinted',
  });
  return { html: renderToString(<FirstScreen env={env} />), colors: properties };
}

function FirstScreen({ env }: { env: Record<string, string | undefined> }) {
  return (
    <div className="landing-page">
      <LandingBackdrop />
      <LandingHeader {...NEW_VISITOR} />
      <main>
        <LandingHero
          {...NEW_VISITOR}
          invite={null}
          storeUrl={env.VITE_APP_STORE_URL || null}
          hasAndroidDownload={env.VITE_ANDROID_DOWNLOAD === 'true'}
          demo={{ run: nothing, busy: false, error: null }}
        />
      </main>
    </div>
  );
}
