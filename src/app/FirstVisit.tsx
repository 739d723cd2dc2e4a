import { useCallback, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { appLink, isPublicSiteHost } from '#/data/device/hosts.ts';
import type { AppSettings } from '#/data/model/settings.ts';
import { LandingPage } from '#/onboarding/landing/Landing.tsx';
import { chooseEntryView } from '#/onboarding/welcome/entryChoice.ts';
import { entryLink } from '#/onboarding/welcome/entryView.ts';
import { endLandingLook, showLandingLook } from '#/shell/appearance/landingLook.ts';
import type { LazyPart } from '#/shell/kit/lazyPart.tsx';

/** The landing page alone, until a tap or another address needs the app, which is far larger. */
export function FirstVisit({ App }: { App: LazyPart<object> }) {
  const { pathname, search } = useLocation();
  const navigate = useNavigate();
  const [isOver, setIsOver] = useState(false);
  /** The default settings, loaded with the app. Their look replaces the landing page's. */
  const newSettings = useRef<AppSettings>(null);
  const showApp = useCallback(async () => {
    await App.preload();
    // The landing page stays until the next page can be shown.
    const preloadPage = async () => {
      const { normalizeSettings } = await import('#/data/model/normalizeSettings.ts');
      newSettings.current = normalizeSettings();
      await (await import('./startApp.ts')).preloadFirstPage();
    };
    // The app reports a failed load.
    await preloadPage().catch(() => {});
    setIsOver(true);
  }, [App]);

  useLayoutEffect(() => {
    if (isOver) return;
    showLandingLook();
    return () => endLandingLook(newSettings.current);
  }, [isOver]);
  useEffect(() => globalThis.repeatEarlyTap?.(), []);
  useEffect(() => {
    if (pathname !== '/') void showApp();
  }, [pathname, showApp]);
  useEffect(() => {
    if (isPublicSiteHost()) return;
    // Preloaded at the first pointer event: a visitor who only reads doesn't need the app.
    const preload = () => void App.preload();
    addEventListener('pointerover', preload, { once: true });
    return () => removeEventListener('pointerover', preload);
  }, [App]);

  function openSetup(view: 'setup' | 'login', button: HTMLElement) {
    if (isPublicSiteHost()) return location.assign(entryLink(view, search));
    // On a slow network, loading the app takes seconds.
    button.ariaBusy = 'true';
    chooseEntryView(view);
    void showApp();
  }

  async function openDemo() {
    if (isPublicSiteHost()) return location.assign(appLink('/demo'));
    await navigate('/demo', { replace: true });
    await showApp();
  }

  if (isOver) return <App />;
  return (
    <LandingPage
      isLoggedIn={false}
      onStart={({ currentTarget }) => openSetup('setup', currentTarget)}
      onLogin={({ currentTarget }) => openSetup('login', currentTarget)}
      onDemo={openDemo}
      onGoApp={showApp}
    />
  );
}
