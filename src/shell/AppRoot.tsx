import { useEffect } from 'react';
import { matchPath, useLocation, useNavigate, useRoutes } from 'react-router';
import { loadDemoData } from '#/data/demoService.ts';
import { removeStored, writeStored } from '#/data/deviceStorage.ts';
import { useAppStore } from '#/data/store/store.ts';
import { EntryPage } from '#/onboarding/EntryPage.tsx';
import { AdminRedirectPage } from '#/shell/AdminRedirectPage.tsx';
import { DevGuestBar } from '#/shell/DevGuestBar.tsx';
import { NotFoundPage } from '#/shell/NotFoundPage.tsx';
import { APP_ROUTES } from '#/shell/routes.tsx';

/** Loads the store and decides which screen the address shows. */
export function AppRoot() {
  const load = useAppStore((state) => state.load);
  useEffect(() => void load(), [load]);
  useSplashEnd();
  useDemoRoute();

  return (
    <>
      <Screen />
      <DevGuestBar />
    </>
  );
}

function Screen() {
  const { pathname } = useLocation();
  const isLoaded = useAppStore((state) => state.loaded);
  const isOnboarded = useAppStore((state) => state.settings?.onboarded ?? false);
  const page = useRoutes(APP_ROUTES);

  if (pathname === '/admin' || pathname === '/ki-admin') return <AdminRedirectPage />;
  if (!isLoaded) return <p className="grid min-h-dvh animate-pulse place-items-center">Lädt …</p>;
  if (!APP_ROUTES.some(({ path }) => matchPath(path, pathname))) return <NotFoundPage />;
  return isOnboarded || isPublicPath(pathname) ? page : <EntryPage />;
}

function isPublicPath(path: string): boolean {
  return /^\/(impressum|datenschutz|passwort-neu|karten|kit)(\/|$)/.test(path);
}

/** Ends the splash, and remembers for the next start whether it is to show. */
function useSplashEnd(): void {
  const isLoaded = useAppStore((state) => state.loaded);
  const isOnboarded = useAppStore((state) => state.settings?.onboarded ?? false);

  useEffect(() => {
    if (!isLoaded) return;
    if (isOnboarded) {
      writeStored('merkheft:is_app_user', '1');
      globalThis.PultinoSplash?.hide();
    } else {
      removeStored('merkheft:is_app_user');
      globalThis.PultinoSplash?.removeImmediate();
    }
  }, [isLoaded, isOnboarded]);
}

/** The address "/demo" starts the demo for whoever has no data yet. */
function useDemoRoute(): void {
  const { pathname } = useLocation();
  const navigate = useNavigate();
  const isLoaded = useAppStore((state) => state.loaded);
  const load = useAppStore((state) => state.load);

  useEffect(() => {
    if (!isLoaded || pathname !== '/demo') return;
    const { authUser, settings } = useAppStore.getState();
    const hasData = authUser !== null || settings?.onboarded;
    const ready = hasData ? Promise.resolve() : loadDemoData({ asDemoMode: true }).then(load);
    ready
      .then(() => navigate('/', { replace: true }))
      .catch((error) => console.warn('useDemoRoute error:', error));
  }, [isLoaded, pathname, load, navigate]);
}
